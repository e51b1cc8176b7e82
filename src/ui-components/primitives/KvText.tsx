/*
 * Wraps the platform's `Text`: `textStyle` works out the style from the given one and the
 * children, and the test id's properties override the caller's.
 */
import { textStyle } from '@kovani/platform/ui/textStyle';
import { type ComponentProps, PureComponent } from 'react';
import { Text } from 'react-native';
import { getTestIdProperties } from './testIds';

interface KvTextProps extends ComponentProps<typeof Text> {
  readonly testId?: string;
}

/** Text that ignores the system font scale. */
export class KvText extends PureComponent<KvTextProps> {
  /**
   * Read once per instance, so a later `testId` has no effect.
   */
  private readonly testIdProperties = getTestIdProperties(this.props.testId);

  override render() {
    const { testId: _, style, ...props } = this.props;
    return (
      <Text
        allowFontScaling={false}
        {...props}
        style={textStyle(style, props.children)}
        {...this.testIdProperties}
      />
    );
  }
}
