import type { StyleProp, ViewStyle } from 'react-native';
import { AnalyticsComponent, KvView } from '../primitives/KvPrimitives';
import { Spinner } from './Spinner';

interface Props {
  readonly style?: StyleProp<ViewStyle>;
}

/** Centred spinner for a screen's initial load. */
export class ScreenLoader extends AnalyticsComponent<Props> {
  override initialzeAnalyticsData() {
    this.analyticsData = { key: 'screen_loader', 'Component Name': 'ScreenLoader' };
  }

  override render() {
    return (
      <KvView style={[CONTAINER, this.props.style]}>
        <Spinner />
      </KvView>
    );
  }
}

const CONTAINER = { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' } as const;
