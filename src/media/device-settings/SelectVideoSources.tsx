/*
 * Assigns cameras to the video sources of a room. The parent holds the whole list of choices; a
 * row gets the one whose `position` equals that of its source and reports a changed copy, or
 * nothing when the place is emptied. The list is then built anew around that report. A choice
 * remembers its camera by label, so the row looks the label up in `VideoInputStore` for the ids
 * that the select and the preview need.
 */
import { type ReactNode, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Alert } from '@/ui/alert/Alert';
import { classes } from '@/ui/classes';
import { Toggle } from '@/ui/form/Toggle';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { placeCamera, SHARP } from '../cameras/matchCameras';
import type { CameraDevice } from '../devices/CameraDevice';
import { WIDE } from '../devices/pictures';
import { VideoInputStore } from '../devices/VideoInputStore';
import { type VideoSource, VideoSourceStore } from '../devices/VideoSourceStore';
import { CameraPreview } from '../preview/CameraPreview';
import { CameraSelect } from './CameraSelect';
import { VideoResolutionSelect } from './VideoResolutionSelect';
import './video-sources.css';

/**
 * Compared strictly with the stored ratio: a rounded 1.33 shows the toggle as off, and the next
 * click then stores exactly 4 / 3.
 */
const SQUARISH = 4 / 3;

export type CameraChoice = {
  /** The camera at each place, by position. */
  cameraDevices: readonly CameraDevice[];
  /**
   * Takes the complete new list, sorted by position, not just the entry that changed.
   */
  setCameraDevices: (cameras: readonly CameraDevice[]) => void;
};

type RowProps = {
  number: number;
  source: VideoSource;
  chosen: CameraDevice | undefined;
  onChange: (chosen: CameraDevice | undefined) => void;
};

/**
 * Another camera at a filled place replaces only the label, so resolution, ratio and flips carry
 * over; an empty place gets a new entry from `placeCamera`.
 */
function SourceRow({ number, source, chosen, onChange }: RowProps) {
  const [showsMore, setShowsMore] = useState(false);
  // Undefined while nothing is chosen or when the store finds no device for the label. In the
  // second case the choice stays in the parent's list, but its settings and preview are hidden.
  const camera = useStore(VideoInputStore, () => chosen && VideoInputStore.getDeviceInfo(chosen.label));
  // Starts from a copy of `chosen`, so the position and the settings not named in `more` are kept.
  // Does nothing at an empty place.
  const change = (more: Partial<CameraDevice>) => chosen && onChange({ ...chosen, ...more });
  // A missing field counts as off: with `flipX` undefined the toggle is off, and the first click
  // stores true.
  const flip = (name: ReactNode, field: 'flipX' | 'flipY') => (
    <Toggle
      toggleType="small"
      checked={chosen?.[field] ?? false}
      onChange={() => change({ [field]: !chosen?.[field] })}
    >
      {name}
    </Toggle>
  );
  return (
    <fieldset className="video-source">
      <legend className="video-source__name">
        <Text id="select_video_sources.camera" values={{ index: number }} /> <b>{source.display_name}</b>
      </legend>
      <div className="video-source__choices">
        <CameraSelect
          selectedDeviceId={camera?.deviceId}
          onSelected={(device) =>
            onChange(
              device && (chosen ? { ...chosen, label: device.label } : placeCamera(source, device.label)),
            )
          }
          isClearable
        />
        {camera && chosen && (
          <>
            <VideoResolutionSelect
              simple
              cameraMaxHeight={chosen.resolution ?? SHARP}
              onChange={({ target }) => change({ resolution: Number.parseInt(target.value, 10) })}
            />
            {showsMore ? (
              <div className="line line--wrap">
                <Toggle
                  toggleType="small"
                  checked={chosen.aspectRatio === SQUARISH}
                  onChange={() => change({ aspectRatio: chosen.aspectRatio === SQUARISH ? WIDE : SQUARISH })}
                >
                  <Text id="select_video_sources.squarish" />
                </Toggle>
                {flip(<Text id="select_video_sources.flip_x" />, 'flipX')}
                {flip(<Text id="select_video_sources.flip_y" />, 'flipY')}
              </div>
            ) : (
              <Link onClick={() => setShowsMore(true)}>
                <Icon name="gear" size="small" />
                <Text id="video_preview.adv_settings" />
              </Link>
            )}
          </>
        )}
      </div>
      <div className={classes('video-source__preview', chosen?.flipX && 'flipX', chosen?.flipY && 'flipY')}>
        {camera && chosen && (
          <CameraPreview
            deviceId={camera.deviceId}
            groupId={camera.groupId}
            aspectRatio={chosen.aspectRatio}
            resolution={chosen.resolution}
          />
        )}
      </div>
    </fieldset>
  );
}

/** Says which of the viewer's cameras stands at which place of the room. */
export function SelectVideoSources({ cameraDevices, setCameraDevices }: CameraChoice) {
  const sources = useStore(VideoSourceStore, VideoSourceStore.all);
  if (sources.length === 0)
    return <Alert open type="warning" message={<Text id="select_video_sources.no_video_sources" />} />;
  // Dropping the old entry of a place before adding the new one keeps a second camera from landing
  // there. With choices at 0 and 2, a pick for the source at 1 gives 0, 1, 2, and clearing 2 then
  // gives 0, 1. Choices whose position belongs to no source are passed along untouched.
  return sources.map((source, i) => (
    <SourceRow
      key={source.id}
      number={i + 1}
      source={source}
      chosen={cameraDevices.find(({ position }) => position === source.position)}
      onChange={(chosen) =>
        setCameraDevices(
          [
            ...cameraDevices.filter(({ position }) => position !== source.position),
            ...(chosen ? [chosen] : []),
          ].sort((a, b) => a.position - b.position),
        )
      }
    />
  ));
}
