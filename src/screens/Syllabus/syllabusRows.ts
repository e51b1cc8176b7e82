/*
 * Turns a topic group into what the syllabus screens show. A group holds either topics with
 * concepts inside or a flat list of concepts, and children_level_flag tells which; topicsIn is the
 * one place that reads it, and the other functions build on its result.
 */
import type { SyllabusConcept, SyllabusTopic, TopicGroupChildren } from '@kovani/app/store/slices/syllabus';
import type { SectionRow } from './ListWithContents';

interface TitleRow extends SectionRow {
  readonly kind: 'title';
  readonly topic: SyllabusTopic;
}

export interface ConceptRow extends SectionRow {
  readonly kind: 'concept';
  readonly concept: SyllabusConcept;
  readonly isFirst: boolean;
  readonly isLast: boolean;
}

export type SyllabusRow = TitleRow | ConceptRow;

const TOPICS = 2;

/** A group's topics; empty if its concepts are a flat list. */
export const topicsIn = ({ children_level_flag, children }: TopicGroupChildren): readonly SyllabusTopic[] =>
  children_level_flag === TOPICS ? children : [];

/** The group's concept, if it has exactly one. */
export function onlyConceptIn(group: TopicGroupChildren): SyllabusConcept | undefined {
  // One topic with one concept gives that concept, and so does a flat list of one. One topic with
  // three concepts gives undefined, as do two topics even if one of them is empty.
  if (group.children.length !== 1) return undefined;
  const [topic] = topicsIn(group);
  const concepts = topic?.children ?? group.children;
  return concepts.length === 1 ? concepts[0] : undefined;
}

/** Flattens a group into rows for a virtualised list. */
export function syllabusRows(group: TopicGroupChildren): readonly SyllabusRow[] {
  // Two topics with 2 and 1 concepts give five rows: title, concept, concept, title, concept. Keys
  // carry the section number, so a concept listed under two topics still has distinct keys. A flat
  // list gets no title, and its rows belong to section 0.
  const topics = topicsIn(group);
  if (topics.length === 0) return conceptRows(group.children);
  return topics.flatMap((topic, section) => [
    { kind: 'title', key: `title ${section}`, section, topic },
    ...conceptRows(topic.children, section),
  ]);
}

const conceptRows = (concepts: readonly SyllabusConcept[], section = 0): readonly ConceptRow[] =>
  concepts.map((concept, index) => ({
    kind: 'concept',
    key: `${section} ${concept.uid}`,
    section,
    concept,
    isFirst: index === 0,
    isLast: index === concepts.length - 1,
  }));
