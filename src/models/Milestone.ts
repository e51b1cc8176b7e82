import { readFlag, readNumber, readRecord, readText, type UnknownRecord } from '@kovani/platform/read';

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

  constructor(value?: unknown) {
    const entry = readRecord(value);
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
  }

  getGenericAnalyticsData() {
    return {};
  }
}
