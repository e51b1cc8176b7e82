/*
 * Shows two parts of screen headers, the title that opens a choice of language and the bar with an
 * icon and text, each with short and long wording.
 */
import { LanguageDropdownTrigger } from '@kovani/app/ui-components/controls/LanguageDropdownTrigger';
import { IconTextBar } from '@kovani/app/ui-components/labels/IconTextBar';
import { KvView, THEME_CONSTANTS as T } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { Example } from '../../Example';

/**
 * `as const` keeps 'row' a literal type; widened to a plain string, it would not fit the style's
 * `flexDirection`.
 */
const HEADER = {
  height: T.SPACING_XXLARGE,
  flexDirection: 'row',
  paddingLeft: T.SPACING_SMALL,
  backgroundColor: T.COLOR_BLACK_BG,
} as const;

/**
 * The same long title appears with and without `languageTitle`, so the room that the language
 * takes from the title can be compared directly.
 */
export function Examples() {
  return (
    <>
      <Example wide title="LanguageDropdownTrigger">
        <KvView style={HEADER}>
          <LanguageDropdownTrigger title="Daily quiz" languageTitle="English" />
        </KvView>
        <KvView style={HEADER}>
          <LanguageDropdownTrigger
            title="Weekly quiz on Indian polity and the economy"
            languageTitle="हिन्दी"
          />
        </KvView>
        <KvView style={HEADER}>
          <LanguageDropdownTrigger title="Weekly quiz on Indian polity and the economy" />
        </KvView>
      </Example>
      <Example wide title="IconTextBar">
        <IconTextBar iconName="arrow-back" text="Study planner" />
        <IconTextBar iconName="menu" text="Study planner" subtext="New" />
        <IconTextBar iconName="menu" text="Study planner for the preliminary examination" subtext="New" />
      </Example>
    </>
  );
}
