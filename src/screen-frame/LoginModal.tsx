import { Poster } from '@kovani/app/ui-components/images/Poster';
import { CustomModal } from '@kovani/app/ui-components/overlays/CustomModal';
import { THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';

interface LoginModalProps {
  readonly onClose: () => void;
  readonly onSignupPress: () => void;
}

/** Asks a guest to sign up before an action that needs an account. */
export function LoginModal({ onClose, onSignupPress }: LoginModalProps) {
  return (
    <CustomModal showModal handleModalClose={onClose}>
      <Poster
        title="Sign up or Login to continue actions"
        description="To save courses, to follow an educator, to like and comment on the post, log in or create a new account."
        buttonTitle="Login / Signup"
        onButtonPress={onSignupPress}
        picture="emptyLibrary"
        imageWidth={150}
        style={{ alignItems: 'center', padding: T.SPACING_SMALL }}
      />
    </CustomModal>
  );
}
