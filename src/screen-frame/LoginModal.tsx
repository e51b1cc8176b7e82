import { CustomModal } from '../ui-components/CustomModal';
import { THEME_CONSTANTS as T } from '../ui-components/KvPrimitives';
import { Poster } from '../ui-components/Poster';

interface LoginModalProps {
  readonly onClose: () => void;
  readonly onSignupPress: () => void;
}

/** Asks a guest to sign up before what needs an account. */
export function LoginModal({ onClose, onSignupPress }: LoginModalProps) {
  return (
    <CustomModal showModal handleModalClose={onClose}>
      <Poster
        title="Sign up or Login to continue actions"
        description="To save courses, to follow an educator, to like and comment on the post, login or create a new account."
        buttonTitle="Login / Signup"
        onButtonPress={onSignupPress}
        picture="emptyLibrary"
        imageWidth={150}
        style={{ alignItems: 'center', padding: T.SPACING_SMALL }}
      />
    </CustomModal>
  );
}
