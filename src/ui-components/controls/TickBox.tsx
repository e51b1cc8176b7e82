import { Icon } from '../icons/Icon';

interface Props {
  readonly checked: boolean;
  /** Colour when checked. */
  readonly color?: string;
}

/** The mark of a checkbox; the row around it handles presses. */
export function TickBox({ checked, color = 'success' }: Props) {
  return (
    <Icon name={checked ? 'check-box' : 'check-box-outline-blank'} color={checked ? color : 'default'} />
  );
}
