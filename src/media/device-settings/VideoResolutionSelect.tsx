/*
 * Offers the heights that the camera's picture may have, in one of two forms. The bare form starts
 * from `cameraMaxHeight` and passes on the raw change event; the full one has a label, follows the
 * prop and hands over the matching option. Both draw the same list.
 */
import { type ChangeEvent, useId } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { NativeShellHelpers } from '@/core/platform';
import { Field } from '@/ui/form/Field';
import { NativeSelect } from '@/ui/form/NativeSelect';
import { Text, useMessage } from '@/ui/text';

export interface ResolutionOption {
  /** The picture's height. */
  readonly value: number;
  readonly label: string;
}

type Props = { cameraMaxHeight: number } & (
  | {
      /** The bare choice, for a row of others; `onChange` reads it from the event. */
      simple: true;
      onChange: (event: ChangeEvent<HTMLSelectElement>) => void;
      inCall?: boolean;
    }
  | { simple?: false; onChange: (option: ResolutionOption) => void; inCall?: boolean }
);

/** How large the camera's picture may be. */
export function VideoResolutionSelect(props: Props) {
  // `onChange` is left on `props` because its type depends on `simple`: the check further down
  // narrows it there.
  const { cameraMaxHeight, inCall = false } = props;
  const say = useMessage();
  const id = useId();
  const isLimited = useStore(Features, () => Features.enabled('FEATURE_FLAG_LIMIT_RES_TO_180'));
  // False stands for a height that isn't offered. Without the flag and the iOS bridge, 360, 720
  // and 1080 remain; with both, 180, 720 and 1080.
  const heights = (
    [isLimited && 180, !NativeShellHelpers.getIosWebRtcBridge() && 360, 720, 1080] as const
  ).filter((height) => height !== false);
  const options = heights.map(
    (value): ResolutionOption => ({
      value,
      label: say(`video.max_height.${value}`),
    }),
  );
  const list = options.map(({ value, label }) => (
    <option key={value} value={value}>
      {label}
    </option>
  ));
  // `defaultValue` counts only at the first render: a later `cameraMaxHeight` doesn't move this
  // select.
  if (props.simple)
    return (
      <NativeSelect
        defaultValue={cameraMaxHeight}
        onChange={props.onChange}
        aria-label={say('select_devices_modal.video_resolution')}
      >
        {list}
      </NativeSelect>
    );
  // The event carries text, so "720" arrives here as 720 and is looked up; a height outside the
  // list reports nothing.
  const choose = (height: number) => {
    const option = options.find(({ value }) => value === height);
    if (option) props.onChange(option);
  };
  return (
    <Field
      id={id}
      label={<Text id="select_devices_modal.video_resolution" />}
      note={inCall && <Text id="select_devices_modal.video_resolution.footer" />}
    >
      {(control) => (
        <NativeSelect
          {...control}
          name="videoResolution"
          value={cameraMaxHeight}
          onChange={({ target }) => choose(Number(target.value))}
        >
          {list}
        </NativeSelect>
      )}
    </Field>
  );
}
