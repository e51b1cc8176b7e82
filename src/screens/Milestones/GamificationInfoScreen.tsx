/*
 * Shows a scrolling page of cards about learning minutes, streaks, credits and the other rewards.
 * The cards come from one constant, so the screen makes no request and has no loading or error
 * state of its own.
 */
import { BaseScreen } from '@kovani/app/screen-frame/BaseScreen';
import { connectScreen } from '@kovani/app/screen-frame/connectScreen';
import { InfoCard, type InfoPoint } from '@kovani/app/ui-components/composite/cards/InfoCard';
import { ScreenWrapper } from '@kovani/app/ui-components/layout/ScreenWrapper';
import { KvScrollView } from '@kovani/app/ui-components/primitives/KvPrimitives';

/**
 * The cards appear in this order. Each title doubles as the React key of its card, so two entries
 * must not share one. A new card needs only a new entry here, since the render method treats them
 * all alike.
 */
const POINTS: readonly InfoPoint[] = [
  {
    title: 'Learning Minutes',
    imageIcon: 'learning-minutes.png',
    description:
      'When you watch lessons on free or Zelra platform, you accumulate learning minutes. These minutes earn you credits and unlock Knowledge Hats.',
  },
  {
    title: 'Streak',
    imageIcon: 'streak.png',
    description:
      'To help keep you on track, you’ll have a daily learning goal. Keep this up every day to be on a streak! The further you get with a streak, the more credits you earn while you’re at it.',
  },
  {
    title: 'Credits',
    imageIcon: 'credits.png',
    description:
      'You earn credits by watching lessons, completing streak and doing tasks on the app. These credits can in turn be redeemed to send private messages to educators, or get discounts on Zelra courses.',
  },
  {
    title: 'Leaderboard',
    imageIcon: 'leaderboard.png',
    description:
      'The leaderboard rankings are based on learning minutes that you have completed in a goal. Streak is used to break the tie, in case learning minutes are same.',
  },
  {
    title: 'Knowledge Hats',
    imageIcon: 'dedications.png',
    description:
      'For every learning minute Milestone unlocked, you will receive a Knowledge Hat. Dedicate a Hat to your favorite Educator with a message of gratitude. You can also share these dedications on your social media profiles.',
  },
];

/** Explains the rewards for learning. */
class GamificationInfoScreen extends BaseScreen {
  /**
   * The cards sit in a plain scroll view and are all mounted at once, which suits a short, fixed
   * list.
   */
  protected override renderScreen() {
    return (
      <ScreenWrapper>
        <KvScrollView>
          {POINTS.map((info) => (
            <InfoCard key={info.title} info={info} />
          ))}
        </KvScrollView>
      </ScreenWrapper>
    );
  }
}

/**
 * The two nulls stand where DailyStreakScreen passes mapState and its actions: this screen takes
 * nothing from the store.
 */
export default connectScreen('GamificationInfoScreen', null, null, GamificationInfoScreen);
