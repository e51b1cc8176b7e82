import { readFlag, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';
import { optional } from '@kovani/platform/requiredFields';
import User from '../User';

/** Every learner has the welcome milestone from the start. */
export const WELCOME_MILESTONE_ID = 10;

/** A watch-time milestone, reached or upcoming. */
export default class Milestone {
  readonly id: number;
  readonly title: string;
  readonly name: string;
  readonly image: string;
  readonly icon: string;
  readonly shareText: string;
  readonly description: string;
  /** The learner has already seen it. */
  readonly read: boolean;
  readonly createdAt: string;
  /** The educator it was dedicated to, and the message. */
  readonly dedicate: UnknownRecord | null;
  readonly hatName: string;
  readonly hatIcon: string;
  readonly hatUrl: string;
  readonly isUpcoming: boolean;
  /** `dedicate`, parsed. The welcome milestone never has one. */
  readonly dedication: { readonly educator: User; readonly text: string } | undefined;

  constructor(value?: unknown) {
    const required = readRecord(value);
    const entry = optional(required);
    const json = readRecord(entry.milestone ?? entry.next_milestone);
    this.id = readNumber(json.id);
    this.title = readText(json.title);
    this.name = readText(json.name);
    this.image = readText(json.image);
    this.icon = readText(json.icon);
    this.shareText = readText(json.share_text);
    this.description = readText(json.description);
    this.read = readFlag(entry.read);
    this.createdAt = readText(entry.created_at);
    this.dedicate = entry.dedicate ? readRecord(entry.dedicate) : null;
    this.hatName = readText(json.hat_name);
    this.hatIcon = readText(json.hat_icon);
    this.hatUrl = readText(entry.hat_url);
    this.isUpcoming = Boolean(entry.next_milestone);
    const dedicate = this.isWelcome ? null : this.dedicate;
    this.dedication = dedicate
      ? { educator: new User(dedicate.educator), text: readText(dedicate.text) }
      : undefined;
  }

  get isWelcome(): boolean {
    return this.id === WELCOME_MILESTONE_ID;
  }

  get canBeDedicated(): boolean {
    return !this.isWelcome && !this.isUpcoming && !this.dedicate;
  }

  get shownName(): string {
    return this.hatName || this.name;
  }

  get shownPicture(): string {
    return this.hatIcon || this.icon;
  }

  get sharedPicture(): string {
    return this.hatUrl || this.image;
  }

  getGenericAnalyticsData() {
    return {};
  }
}
