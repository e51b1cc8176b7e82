import type { StyleProp, ViewStyle } from 'react-native';
import { AnalyticsComponent, KvView } from '../primitives/KvPrimitives';
import { Spinner } from './Spinner';

interface Props {
  readonly style?: StyleProp<ViewStyle>;
}

/** The spinner in the middle of a screen whose first data is coming. */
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
