import { isRecord, readRecord, readRecords, readText, type UnknownRecord } from '@kovani/platform/read';
import { GROUP, getLevelName } from './topologyHelpers';

export interface TopologyStep {
  readonly name: string;
  readonly uid: string;
  readonly levelName: string | null;
  readonly relativeLink: string;
}

/** A node of the syllabus with the levels above it, from the top down; groups are left out. */
export default class TopologyPath {
  readonly id: string | null;
  readonly topics: readonly TopologyStep[];

  constructor(value?: unknown) {
    this.id = isRecord(value) ? readText(value.uid) : null;
    this.topics = chainOf(value)
      .filter((node) => getLevelName(node.level) !== GROUP)
      .map((node) => ({
        name: readText(node.name),
        uid: readText(node.uid),
        levelName: getLevelName(node.level),
        relativeLink: readText(node.relative_link),
      }));
  }

  /** One path an element; a path that is a model already stays the same object. */
  static listFrom(value: unknown): TopologyPath[] {
    return readRecords(value).map((node) => (node instanceof TopologyPath ? node : new TopologyPath(node)));
  }

  getGenericAnalyticsData() {
    return {};
  }
}

function chainOf(node: unknown): readonly UnknownRecord[] {
  return isRecord(node) ? [...chainOf(readRecord(node).parent), node] : [];
}
