import { Icon } from '@kovani/app/ui-components/icons/Icon';
import { showToast } from '@kovani/platform/ui/toast';

export const showSavedToast = (isSaved: boolean) =>
  showToast(isSaved ? 'Added to your saved questions' : 'Removed from your saved questions');

export const SaveIcon = ({ isSaved }: { readonly isSaved?: boolean }) => (
  <Icon
    kvIcon
    size="mid_save"
    name={isSaved ? 'save' : 'save-outline'}
    color={isSaved ? 'success' : 'heading'}
  />
);
