import { Component, type ReactNode } from 'react';

type Props = {
  container: HTMLElement | null;
  /** The first thing in the list: another one means that the list has grown upwards. */
  first: unknown;
  children: ReactNode;
};
interface Measured {
  height: number;
  top: number;
}

/**
 * Keeps what is read where it is while earlier things come in above. It has to measure right before the page changes,
 * which only a class can do.
 */
export class HeldPlace extends Component<Props> {
  override getSnapshotBeforeUpdate({ first }: Props): Measured | null {
    const { container } = this.props;
    if (!container || first === this.props.first) return null;
    return { height: container.scrollHeight, top: container.scrollTop };
  }
  override componentDidUpdate(_: Props, __: unknown, before?: Measured | null): void {
    const { container } = this.props;
    if (container && before) container.scrollTop = container.scrollHeight - before.height + before.top;
  }
  override render(): ReactNode {
    return this.props.children;
  }
}
