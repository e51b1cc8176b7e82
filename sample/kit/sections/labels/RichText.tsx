/*
 * Renders exam questions from HTML, among them formulas, lists, code, tables and pictures that
 * don't load. Pressing an option or a picture writes to one shared `pressed` text, which the title
 * of the options sample displays.
 */
import {
  KvTouchable,
  THEME_CONSTANTS as T,
  useKvTheme,
} from '@kovani/app/ui-components/primitives/KvPrimitives';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { useState } from 'react';
import { Example } from '../../Example';
import * as exam from '../../exam/questions';

export function Examples() {
  const { colors } = useKvTheme();
  const [pressed, setPressed] = useState('Nothing pressed yet');
  // Keeps the last 40 characters, so the end of a long address stays readable; a shorter one is
  // shown whole.
  const open = (url: string) => setPressed(`Opened ${url.slice(-40)}`);
  // A plain function called during render, not a component: defined in here as a component, it
  // would be a new type on each render and remount its content.
  const question = (title: string, html: string) => (
    <Example title={title}>
      <HtmlContent html={html} onImageClicked={open} />
    </Example>
  );
  // Index 0 is falsy, so the first option gets the blue background with white text and the others
  // the card colours. The HTML is the key, so options must differ.
  return (
    <>
      {question('Formulas', exam.maths)}
      <Example title={`Options: ${pressed}`}>
        {exam.mathsOptions.map((html, index) => (
          <KvTouchable
            key={html}
            onPress={() => setPressed(`Option ${index + 1}`)}
            style={{
              padding: 12,
              borderRadius: 8,
              backgroundColor: index ? colors.cardBgV2 : colors.liveQuizBlue,
            }}
          >
            <HtmlContent
              html={html}
              parentBgMode="cardBg"
              customFontColor={index ? colors.heading : colors.whitePure}
              baseFontStyle={{ fontSize: T.H2_SIZE }}
            />
          </KvTouchable>
        ))}
      </Example>
      {question('Chemistry', exam.chemistry)}
      {question('A figure that opens', exam.physics)}
      {question('Pictures that do not come', exam.broken)}
      {question('Lists', exam.polity)}
      {question('हिन्दी', exam.hindi)}
      {question('A gap to fill in', exam.english)}
      {question('Code', exam.programming)}
      {question('Table', exam.matching)}
      {question('Wide table', exam.statistics)}
      {question('Solution', exam.solution)}
    </>
  );
}
