import { type RefObject, useLayoutEffect, useState } from 'react';
import { NativeShellHelpers } from '@/core/platform';

/** From this width on people have room beside the stage, however high it is. */
const ROOMY_WIDTH = 860;

/** Whether the stage is too narrow, and high enough, to have its people below it over the whole width. */
export function useIsNarrow(stage: RefObject<HTMLElement | null>): boolean {
  const [isNarrow, setNarrow] = useState(false);
  useLayoutEffect(() => {
    const element = stage.current;
    if (!element) return undefined;
    const measure = () => {
      setNarrow(element.clientWidth < ROOMY_WIDTH && element.clientHeight > element.clientWidth);
      NativeShellHelpers.scheduleIosWebRtcVideoRefresh();
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [stage]);
  return isNarrow;
}
