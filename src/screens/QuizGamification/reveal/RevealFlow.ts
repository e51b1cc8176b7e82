import type { SectionFollower } from '@kovani/app/components/liveQuiz/SectionFollower';
import {
  isSameQuestion,
  type QuizSection,
  Screens,
  type Sections,
  timeLeft,
} from '@kovani/app/models/liveQuiz';

export interface RevealState {
  /** The room's answers to this question have arrived in the store. */
  readonly hasStats?: boolean;
  readonly showsLeaderboard?: boolean;
  /** So has the standing after it. */
  readonly hasLeaderboard?: boolean;
  /** Milliseconds over which the two bars fill. */
  readonly answerPollTimerAnimationDuration?: number;
  readonly leaderboardTimerAnimationDuration?: number;
}

interface Options {
  readonly follower: SectionFollower;
  /** Both resolve to undefined on failure. */
  readonly loadStats: () => Promise<{ readonly data: Sections } | undefined>;
  readonly loadLeaderboard: () => Promise<{ readonly data: Sections } | undefined>;
  readonly onChange: (changes: RevealState) => void;
}

/** Takes a screen through one question's answer and leaderboard sections. */
export class RevealFlow {
  readonly #options: Options;
  /** The section of the first response, which names this screen's question. */
  #first?: QuizSection;

  constructor(options: Options) {
    this.#options = options;
  }

  async start() {
    const stats = (await this.#options.loadStats())?.data;
    if (!this.#follow(stats)) return;
    this.#first = stats.currentSection;
    this.#options.onChange({ hasStats: true });
    if (stats.currentSection.section === Screens.LEADERBOARD) this.#switchToLeaderboard();
  }

  /** Goes on to a section of this screen's question. Returns false for any other section. */
  enter(section: QuizSection): boolean {
    if (!this.#isOwn(section)) return false;
    if (!this.#first || section.section === Screens.ANSWER) this.start();
    else this.#switchToLeaderboard();
    return true;
  }

  #isOwn(section: QuizSection): boolean {
    const isReveal = section.section === Screens.ANSWER || section.section === Screens.LEADERBOARD;
    return isReveal && (!this.#first || isSameQuestion(section, this.#first));
  }

  async #switchToLeaderboard() {
    this.#options.onChange({ showsLeaderboard: true });
    if (this.#follow((await this.#options.loadLeaderboard())?.data))
      this.#options.onChange({ hasLeaderboard: true });
  }

  /** Times the section of a response, unless it failed or the quiz has moved on. */
  #follow(response?: Sections): response is Sections {
    const { follower, onChange } = this.#options;
    if (follower.isDisposed) return false;
    if (!response || !this.#isOwn(response.currentSection)) {
      follower.syncQuizWithTimeout();
      return false;
    }
    const duration = timeLeft(response.currentSection);
    onChange(
      response.currentSection.section === Screens.ANSWER
        ? { answerPollTimerAnimationDuration: duration }
        : { leaderboardTimerAnimationDuration: duration },
    );
    follower.follow(response);
    return true;
  }
}
