/*
 * Covers the screen with the new level's colour to celebrate it. The entrances are staggered: the
 * animation is there from the start, the texts follow after 1200 ms and the button after 2000 ms.
 * The modal keeps no state of its own and is visible for as long as it is mounted, so the parent
 * closes it by no longer rendering it.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ButtonRow } from '@kovani/app/ui-components/controls/ButtonRow';
import { Entrance } from '@kovani/app/ui-components/layout/Entrance';
import { ANIMATIONS } from '@kovani/app/ui-components/pictures/animations';
import { KvModal, KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { H1, H2, P } from '@kovani/app/ui-components/primitives/texts';
import { AnswerAnimation } from '@kovani/app/ui-components/status/AnswerAnimation';
import { ClearOfBars } from '@kovani/platform/ui/SafeArea';

interface Props {
  /**
   * The level just reached. The text names the next one by adding 1, so 4 gives "unlock Level 5";
   * no highest level is checked here.
   */
  readonly level: number;
  readonly levelColor: string;
  /**
   * Called by the button and also by the system's request to close, such as Android's back button,
   * which works before the button has appeared. It has to unmount the modal.
   */
  readonly handleModalClose: () => void;
}

export const LevelUpModal = ({ level, levelColor, handleModalClose }: Props) => (
  <KvModal transparent visible animationType="fade" onRequestClose={handleModalClose}>
    <ClearOfBars style={[styles.page, { backgroundColor: levelColor }]}>
      <KvView style={styles.middle}>
        <Entrance delay={1200}>
          <H2 text="You reached a new level" style={styles.white} />
        </Entrance>
        <AnswerAnimation
          source={ANIMATIONS.levelUp}
          name="main_level_up_animation"
          style={styles.animation}
        />
        <Entrance delay={1200} style={styles.texts}>
          <H1 text={`Level ${level}`} style={styles.white} />
          <P text={`Woohoo! Keep practicing more to unlock Level ${level + 1}`} style={styles.white} />
        </Entrance>
      </KvView>
      <Entrance delay={2000} duration={800}>
        <ButtonRow>
          <Button
            size="fullWidth"
            label="Continue"
            themeColor={T.COLOR_WHITE}
            textStyle={styles.label}
            onPress={handleModalClose}
          />
        </ButtonRow>
      </Entrance>
    </ClearOfBars>
  </KvModal>
);

/**
 * The colours are fixed instead of themed, because the background is the level's colour in light
 * and dark mode alike. The animation is a square of 70% of the screen's width, such as 280 on a
 * screen 400 wide.
 */
const styles = {
  page: { padding: T.SPACING_SMALL, paddingBottom: T.SPACING_XLARGE },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: T.SPACING_SMALL },
  animation: { width: 0.7 * T.SCREEN_WIDTH, height: 0.7 * T.SCREEN_WIDTH },
  texts: { maxWidth: T.SCREEN_WIDTH / 1.75, gap: T.SPACING_TINY },
  white: { color: T.COLOR_WHITE, textAlign: 'center' },
  label: { color: T.COLOR_BLACK },
} as const;
