/*
 * Flattens a nested node record into the steps that lead to it. `chainOf` climbs the raw `parent`
 * links, and the constructor then drops the groups and reduces the remaining records to four
 * fields.
 */
import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { GROUP, getLevelName } from './topologyHelpers';

interface TopologyStep {
  readonly name: string;
  readonly uid: string;
  readonly levelName: string | null;
  readonly relativeLink: string;
}

/** A syllabus node and its ancestors, from the top down, without groups. */
export default class TopologyPath {
  readonly id: string | null;
  readonly topics: readonly TopologyStep[];

  constructor(value?: unknown) {
    this.id = isRecord(value) ? readText(value.uid) : null;
    // A record with an unknown level passes the filter and gets a null `levelName`.
    this.topics = chainOf(value)
      .filter((node) => getLevelName(node.level) !== GROUP)
      .map((node) => ({
        name: readText(node.name),
        uid: readText(node.uid),
        levelName: getLevelName(node.level),
        relativeLink: readText(node.relative_link),
      }));
  }

  /** One path per element; existing TopologyPath instances are reused. */
  static listFrom(value: unknown): TopologyPath[] {
    return readRecords(value).map((node) => (node instanceof TopologyPath ? node : new TopologyPath(node)));
  }

  getGenericAnalyticsData() {
    return {};
  }
}

/**
 * Ancestors come before the node itself: a topic in a goal in a category gives category, goal,
 * topic. Anything but a record ends the climb.
 */
function chainOf(node: unknown): readonly UnknownRecord[] {
  return isRecord(node) ? [...chainOf(readRecord(node).parent), node] : [];
}
