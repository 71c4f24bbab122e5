import { useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { isVideoRecorder, type ParticipantRecord } from '@/meeting/state';
import { classes } from '@/ui/classes';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { late } from '@/ui/loading/late';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { MediaStatsStore } from './MediaStatsStore';
import { qualityLookOf } from './qualityLook';
import './connection-quality.css';

const MediaStatsTooltip = late(async () => (await import('./MediaStatsTooltip')).MediaStatsTooltip, {
  meanwhile: <Text id="stats.connection" />,
  failed: <Text id="stats.connection" />,
});

/** A film shows people, and not how well the recorder was connected to them. */
export const hasMediaStats = () =>
  Features.enabled('FEATURE_FLAG_VIDEO') &&
  Features.enabled('FEATURE_FLAG_MEDIA_STATS') &&
  !isVideoRecorder();

type Props = {
  participant: ParticipantRecord;
  /** The name that stands beside the bars. */
  name: string;
};

/** Signal bars beside somebody's name. Pointed at they say what is wrong, pressed they give the figures. */
export function ConnectionQualityIndicator({ participant, name }: Props) {
  const say = useMessage();
  const [showAdvanced, setShowAdvanced] = useState(false);
  const isOffered = useStore(Features, hasMediaStats);
  const look = useStore(MediaStatsStore, () => qualityLookOf(participant));
  if (!isOffered || !look) return null;
  const { icon, modifier, label = 'stats.unavailable' } = look;
  return (
    <UiMapElement id={UI_MAP_IDS.PARTICIPANT_SECTION__PARTICIPANT_TILE_OVERLAY__MEDIA_STATS_ICON_OVERLAY}>
      <Tooltip
        component={<MediaStatsTooltip participant={participant} showAdvanced={showAdvanced} />}
        placement="bottom"
        hideOnClick={false}
        enableOnMobile
      >
        <button
          type="button"
          className={classes('video-stats', `video-stats--${modifier}`)}
          // in a gallery there is one for everybody
          aria-label={`${say('stats.connection')}: ${say(label)}, ${name}`}
          onClick={(event) => {
            // the tile has its own answer to a press
            event.stopPropagation();
            setShowAdvanced(!showAdvanced);
          }}
        >
          <Icon name={icon} size="small" />
        </button>
      </Tooltip>
    </UiMapElement>
  );
}
