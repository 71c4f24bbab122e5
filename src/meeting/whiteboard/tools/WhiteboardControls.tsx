import { useEffect } from 'react';
import { WhiteboardActions } from '../WhiteboardActions';
import { WhiteboardToolbar } from './WhiteboardToolbar';

type Props = { id: string; canContribute?: boolean | undefined; page?: string | undefined };

/** The tools, for those who may draw. Nobody else keeps one in hand. */
export function WhiteboardControls({ id, canContribute = false, page }: Props) {
  useEffect(() => {
    if (!canContribute) WhiteboardActions.makeInactive();
  }, [canContribute]);
  return canContribute && <WhiteboardToolbar id={id} page={page} />;
}
