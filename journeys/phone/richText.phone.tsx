/*
 * Renders two rich-text components with React Native Testing Library under Jest. The first test
 * checks what the tree holds; the second plays the page inside the web view by firing the message
 * with which it reports its size and links.
 */
import { expect, it, jest } from '@jest/globals';
import { HtmlContent } from '@kovani/app/ui-components/richText/HtmlContent';
import { TablePage } from '@kovani/app/ui-components/richText/TablePage';
import { fireEvent, render, screen } from '@testing-library/react-native';

it('renders text without a web view', () => {
  render(<HtmlContent html="<p>H<sub>2</sub>O is <b>water</b></p>" />);
  expect(screen.getByText('water')).toBeOnTheScreen();
  expect(screen.getByText('2')).toBeOnTheScreen();
  expect(JSON.stringify(screen.toJSON())).not.toContain('WebView');
});

it('sizes a table from its web view and blocks navigation in it', () => {
  const onMeasure = jest.fn();
  render(<TablePage html="<table></table>" onMeasure={onMeasure} />);
  const page = screen.UNSAFE_getByType('WebView' as never);
  // JSON can't carry undefined, so a missing picture arrives as null, and `onMeasure` must get
  // undefined instead.
  const spot = { left: 1, top: 2, width: 30, height: 40, link: 'https://a.b/', picture: null };
  fireEvent(page, 'message', {
    nativeEvent: { data: JSON.stringify({ width: 300, height: 90, spots: [spot] }) },
  });
  expect(onMeasure).toHaveBeenLastCalledWith({
    width: 300,
    height: 90,
    spots: [{ ...spot, picture: undefined }],
  });
  expect(page.props.originWhitelist).toEqual(['*']);
  // The whitelist admits every origin, so it is this handler's false that stops the page from
  // loading.
  expect(page.props.onShouldStartLoadWithRequest({ url: 'https://a.b/' })).toBe(false);
});
