/*
 * Turns a topic record of unknown shape into a read-only Topic, and a list or a single record into
 * an array of them. The constructor runs the values through typed readers but keeps category and
 * creationState unchecked. The related topics follow a fixed 'All' entry, and shortNameOf serves
 * both them and the topic itself.
 */
import {
  isRecord,
  readFlag,
  readNumber,
  readOptionalNumber,
  readRecord,
  readRecords,
  readText,
} from '@kovani/platform/read';

interface RelatedTopic {
  readonly name: string;
  readonly categoryCode: number;
  readonly slug: string;
  readonly shortName: string;
}

/**
 * Holds code 0, so the codes of real related topics start at 1. All Topic instances share this one
 * object.
 */
const ALL_TOPICS: RelatedTopic = { name: 'All', categoryCode: 0, slug: 'all', shortName: 'All' };

/** A topic or goal as embedded in user, course and lesson records. */
export default class Topic {
  readonly id: string | null;
  readonly slug: string;
  readonly name: string;
  readonly shortName: string;
  readonly summary: string;
  readonly description: string;
  readonly category: unknown;
  readonly categoryDisplay: string;
  readonly thumbnail: string;
  readonly color: string;
  readonly creationState: unknown;
  readonly isPrimary: boolean;
  readonly isDeleted = false;
  readonly loading: boolean;
  readonly totalEducators: number | undefined;
  readonly isPinned: boolean;
  readonly pinnedCount: number;
  readonly permaLink: string;
  readonly discussPermalink: string;
  readonly relativeLink: string;
  readonly relatedTopics: readonly RelatedTopic[];

  constructor(value?: unknown) {
    const json = readRecord(value);
    // Null tells a Topic built from no record apart from one whose record merely lacks an id.
    this.id = isRecord(value) ? readText(json.id) : null;
    this.slug = readText(json.slug);
    this.name = readText(json.name);
    this.shortName = shortNameOf(json);
    this.summary = readText(json.summary);
    this.description = readText(json.description);
    this.category = json.category;
    this.categoryDisplay = readText(json.category_display);
    this.thumbnail = readText(json.thumbnail);
    this.color = readText(json.color);
    this.creationState = json.creationState;
    this.isPrimary = readFlag(json.is_primary);
    this.loading = readFlag(json.loading);
    this.totalEducators = readOptionalNumber(json.educators_count);
    this.isPinned = readFlag(json.is_pinned);
    this.pinnedCount = readNumber(json.pinned_count);
    this.permaLink = readText(json.permalink);
    this.discussPermalink = readText(json.discuss_permalink);
    const link = readText(json.relative_link);
    // For a primary topic, '/goal/x' becomes '/goal/x/all'. An empty link stays empty, and one
    // that already contains '/all' is not extended again.
    this.relativeLink = this.isPrimary && link && !link.includes('/all') ? `${link}/all` : link;
    // The codes come from the position in the list, not from the records: the first related topic
    // gets 1, the second 2. A different order therefore changes them.
    this.relatedTopics = [
      ALL_TOPICS,
      ...readRecords(json.related_topics).map((topic, index) => ({
        name: readText(topic.name),
        categoryCode: index + 1,
        slug: readText(topic.slug),
        shortName: shortNameOf(topic),
      })),
    ];
  }

  /** Takes a list or a single record; existing Topic instances are reused. */
  static listFrom(value: unknown): Topic[] {
    // Wrapping a single value lets both shapes take the same path. Null entries are dropped, so
    // null gives an empty list.
    return readRecords(Array.isArray(value) ? value : [value]).map((topic) =>
      topic instanceof Topic ? topic : new Topic(topic),
    );
  }

  getGenericAnalyticsData() {
    return {};
  }
}

/**
 * An empty short name falls back to the name too, which `??` would not do.
 */
function shortNameOf(json: Readonly<Record<string, unknown>>): string {
  return readText(json.short_name) || readText(json.name);
}
