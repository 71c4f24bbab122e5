/*
 * Explains one participant's signal bars: name, cause, level and either the picture size or the
 * whole table. The parent holds showAdvanced, so a press on the bars changes what is drawn here.
 * The Control key matters only in the advanced form, as FigureTable is what listens for it.
 */
import { useStore } from '@/core/dispatcher';
import type { ParticipantRecord } from '@/meeting/state';
import { Colon, Text, useMessage } from '@/ui/text';
import { ConnectionCause } from './ConnectionCause';
import { FigureTable } from './FigureTable';
import { pictureSize, videoFigures } from './figures';
import { MediaStatsStore } from './MediaStatsStore';
import { qualityLookOf } from './qualityLook';

type Props = {
  participant: ParticipantRecord;
  /** The bars were pressed: the figures too. */
  showAdvanced: boolean;
};

/** What the signal bars stand for. */
export function MediaStatsTooltip({ participant, showAdvanced }: Props) {
  const say = useMessage();
  // This subscription also keeps the cause and the level fresh, since both are worked out anew
  // during render.
  const stats = useStore(MediaStatsStore, () => MediaStatsStore.get(participant.id).videoStats);
  const quality = qualityLookOf(participant)?.label;
  // Without video figures nothing else is shown, not even a cause that the sound would give.
  if (!stats) return <Text id="stats.unavailable" />;
  const picture = pictureSize(stats, say);
  return (
    <div className="media-stats">
      <span className="fs-exclude">{participant.name}</span>
      <ConnectionCause participant={participant} />
      {quality && (
        <span>
          <Text id="stats.connection" />
          <Colon />
          <Text id={quality} />
          {showAdvanced && stats.quality !== undefined && ` (${Math.round(stats.quality)} %)`}
        </span>
      )}
      {!showAdvanced && picture && (
        <span>
          <Text id="stats.video" />
          <Colon />
          {picture}
        </span>
      )}
      {showAdvanced ? <FigureTable figures={videoFigures(stats, say)} /> : <Text id="stats.show_more" />}
    </div>
  );
}
