import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { KvTouchable } from '../primitives/KvPrimitives';
import { HtmlContent } from './HtmlContent';

const option =
  '<p>Mount <b>Everest</b> <img src="https://a.b/map.png" alt="Map"> <img src="https://a.b/h.png" data-latex="h"></p>';

it('passes presses on text and formulas to the row, and opens images', () => {
  const choose = vi.fn();
  const open = vi.fn();
  const draw = (onImageClicked?: (url: string) => void) => (
    <KvTouchable onPress={choose}>
      <HtmlContent html={option} onImageClicked={onImageClicked} />
    </KvTouchable>
  );
  const { rerender } = render(draw(vi.fn()));
  rerender(draw(open));
  fireEvent.click(screen.getByText('Everest'));
  fireEvent.click(screen.getByLabelText('Mount Everest Map h'));
  expect(choose).toHaveBeenCalledTimes(2);
  expect(open).not.toHaveBeenCalled();

  fireEvent.click(screen.getByLabelText('Map'));
  expect(open).toHaveBeenCalledExactlyOnceWith('https://a.b/map.png');
  expect(choose).toHaveBeenCalledTimes(2);

  rerender(draw());
  expect(screen.queryByLabelText('Map')).toBeNull();
});

it('says a picture that can be opened once, and in a row also as the row’s name', () => {
  const draw = (namesRow: boolean) => (
    <HtmlContent
      html='<p><img src="https://a.b/map.png" alt="Map"></p>'
      namesRow={namesRow}
      onImageClicked={vi.fn()}
    />
  );
  const { rerender } = render(draw(false));
  expect(screen.getAllByLabelText('Map')).toHaveLength(1);
  rerender(draw(true));
  expect(screen.getAllByLabelText('Map')).toHaveLength(2);
});

it('shows a missing formula as its code, says it in words, and leaves presses to the row', async () => {
  vi.stubGlobal(
    'Image',
    class {
      onerror?: () => void;
      set src(_: string) {
        queueMicrotask(() => this.onerror?.());
      }
    },
  );
  const choose = vi.fn();
  render(
    <KvTouchable onPress={choose}>
      <HtmlContent html='<img src="https://a.b/missing.png" data-latex="\frac{1}{v}">' />
    </KvTouchable>,
  );
  const code = await screen.findByText('\\frac{1}{v}');
  expect(code.closest('[aria-label]')?.getAttribute('aria-label')).toBe('1 over v');
  fireEvent.click(code);
  expect(choose).toHaveBeenCalledOnce();
});

it('labels an option with the text of its table', () => {
  const table = '<table><tr><td>A–1</td><td>B–2</td></tr></table>';
  render(<HtmlContent html={table} onPress={vi.fn()} />);
  screen.getByRole('button', { name: 'Table: A–1, B–2' });
});

it('is a single button when it has onPress', () => {
  const press = vi.fn();
  const { rerender, container } = render(<HtmlContent html="<p>A passage</p>" onPress={press} />);
  fireEvent.click(screen.getByText('A passage'));
  expect(press).toHaveBeenCalledOnce();
  rerender(<HtmlContent html="" onPress={press} />);
  expect(container.textContent).toBe('');
});
