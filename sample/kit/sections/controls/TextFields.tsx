/*
 * Shows the themed text input in four settings: one line, bordered, multiline and next to a
 * button. One state string controls the four fields, so text typed in one appears in the other
 * three, and the button empties them together.
 */
import { Button } from '@kovani/app/ui-components/controls/Button';
import { ThemedTextInput } from '@kovani/app/ui-components/controls/ThemedTextInput';
import { KvView } from '@kovani/app/ui-components/primitives/KvPrimitives';
import { useState } from 'react';
import { Example } from '../../Example';

export function Examples() {
  const [text, setText] = useState('');
  // Keeps the value and its change handler together. A controlled input that got the value without
  // the handler would not keep what is typed into it.
  const shared = { value: text, onChangeText: setText };
  return (
    <>
      <Example title="One line">
        <ThemedTextInput {...shared} placeholder="Add a comment" />
      </Example>
      <Example title="With a border">
        <ThemedTextInput {...shared} placeholder="Add a comment" style={{ borderWidth: 1 }} />
      </Example>
      <Example title="Several lines">
        <ThemedTextInput
          {...shared}
          multiline
          numberOfLines={4}
          placeholder="What is wrong?"
          style={{ borderWidth: 1 }}
        />
      </Example>
      <Example title="With a button that leaves the keyboard open">
        <KvView style={{ flexDirection: 'row', alignItems: 'center', gap: 12 }}>
          <ThemedTextInput {...shared} placeholder="Reply" style={{ flex: 1, borderWidth: 1 }} />
          <Button keepsFocus label="Clear" onPress={() => setText('')} />
        </KvView>
      </Example>
    </>
  );
}
