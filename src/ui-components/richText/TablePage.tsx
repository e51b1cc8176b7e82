import { parseJson, readNumber, readOptionalText, readRecord, readRecords } from '@kovani/platform/read';
import { WebView } from 'react-native-webview';
import type { TableMeasures, TablePageProps } from './writeTablePage';

/** A web view whose page may run no scripts; only the app's own, which reads the table's size, runs there. */
export function TablePage({ html, onMeasure }: TablePageProps) {
  return (
    <WebView
      source={{ html }}
      originWhitelist={ANY}
      onShouldStartLoadWithRequest={({ url }) => url === 'about:blank'}
      injectedJavaScript={MEASURE}
      onMessage={({ nativeEvent }) => onMeasure(readMeasures(nativeEvent.data))}
      scrollEnabled={false}
      scalesPageToFit={false}
      setBuiltInZoomControls={false}
      textZoom={100}
      thirdPartyCookiesEnabled={false}
      style={TRANSPARENT}
    />
  );
}

/** Other addresses would be handed to the phone; here they are refused. */
const ANY = ['*'];

const TRANSPARENT = { backgroundColor: 'transparent' };

const MEASURE = `
  const { body } = document;
  const measure = () => {
    const spots = [...body.querySelectorAll('[data-link],img:not([data-formula])')].map((element) => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return { left, top, width, height, link: element.dataset.link, picture: element.getAttribute('src') };
    });
    const measures = { width: body.scrollWidth, height: body.offsetHeight, spots };
    window.ReactNativeWebView.postMessage(JSON.stringify(measures));
  };
  new ResizeObserver(measure).observe(body);
`;

function readMeasures(message: string): TableMeasures {
  const page = readRecord(parseJson(message));
  return {
    width: readNumber(page.width),
    height: readNumber(page.height),
    spots: readRecords(page.spots).map((spot) => ({
      left: readNumber(spot.left),
      top: readNumber(spot.top),
      width: readNumber(spot.width),
      height: readNumber(spot.height),
      picture: readOptionalText(spot.picture),
      link: readOptionalText(spot.link),
    })),
  };
}
