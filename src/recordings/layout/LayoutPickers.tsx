/*
 * Shows the two layout choices of a recording as radio buttons with pictures and holds no choice
 * itself. The values come in through the props, and a click goes back up through `onChange`. Each
 * picker knows the other's value, because some choices have to change both. `LayoutPickers` joins
 * them: it fills in the unchanged value where a picker reports only its own, so its caller gets a
 * full pair in a fixed order.
 */
import type { ReactNode } from 'react';
import { RecordDefaultType, RecordPresentationType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { AssetPath } from '@/core/platform';
import type { MessageId } from '@/locales';
import { Text } from '@/ui/text';
import './layout-pickers.css';

type ItemProps = { name: string; checked: boolean; onChange: () => void; imgSrc: string; labelId: MessageId };

/** A choice that is shown as a picture. */
const PictureOptionItem = ({ name, checked, onChange, imgSrc, labelId }: ItemProps) => (
  <label className="picture-option">
    <img src={AssetPath.getPath(`/images/dashboard/recording_settings/${imgSrc}.svg`)} alt="" />
    <span className="picture-option__words">
      <input type="radio" className="tick" name={name} checked={checked} onChange={onChange} />
      <Text id={labelId} />
    </span>
  </label>
);

/**
 * The `fieldset` and its `legend` tie the question to the radio buttons, so that it is announced
 * together with them.
 */
const Picker = ({ question, children }: { question: MessageId; children: ReactNode }) => (
  <fieldset>
    <legend className="picture-options__question quiet">
      <Text id={question} />
    </legend>
    <div className="picture-options">{children}</div>
  </fieldset>
);

type DefaultProps = {
  layout: RecordDefaultType;
  presentationLayout: RecordPresentationType;
  /** The other picker's choice comes along where it has to follow: the two share what the service keeps. */
  onChange: (layout: RecordDefaultType, presentationLayout?: RecordPresentationType) => void;
};

function RecordDefaultTypePicker({ layout, presentationLayout, onChange }: DefaultProps) {
  const { GALLERY, TILES, SPEAKER } = RecordDefaultType;
  const { STAGE, TILES: WITH_TILES, CONTENT } = RecordPresentationType;
  // `layoutFields` keeps one tiles flag for both choices, true when either of them is `TILES`. If
  // `SPEAKER` were chosen while the presentation stayed on `TILES`, the flag would still be true,
  // as for the `TILES` layout; so `CONTENT` goes along. `GALLERY` and `STAGE` have flags of their
  // own, and with one of them the other choice can stay as it is.
  const choose = (chosen: RecordDefaultType) =>
    chosen === GALLERY || presentationLayout === STAGE
      ? onChange(chosen)
      : onChange(chosen, chosen === TILES ? WITH_TILES : CONTENT);
  // The name makes these one native radio group; it has to differ from the other picker's, or a
  // click here would clear the mark there.
  const item = (type: RecordDefaultType, imgSrc: string, labelId: MessageId) => (
    <PictureOptionItem
      name="layout"
      checked={layout === type}
      onChange={() => choose(type)}
      imgSrc={imgSrc}
      labelId={labelId}
    />
  );
  return (
    <Picker question="settings.recording.recording_layout_description">
      {item(GALLERY, 'gallery_view', 'settings.recording.gallery_view')}
      {item(TILES, 'speaker_view', 'settings.recording.speaker_view')}
      {item(SPEAKER, 'speaker_only', 'settings.recording.speaker_only')}
    </Picker>
  );
}

type PresentationProps = {
  layout: RecordPresentationType;
  defaultLayout: RecordDefaultType;
  /**
   * The picker's own choice comes first here too, so the order is the reverse of the other
   * picker's; `LayoutPickers` turns it round.
   */
  onChange: (presentationLayout: RecordPresentationType, layout?: RecordDefaultType) => void;
};

function RecordPresentationTypePicker({ layout, defaultLayout, onChange }: PresentationProps) {
  const { STAGE, TILES, CONTENT } = RecordPresentationType;
  const { GALLERY, TILES: WITH_TILES, SPEAKER } = RecordDefaultType;
  const hasStage = useStore(Features, () => Features.enabled('FEATURE_FLAG_AUTO_STAGE_VIEW'));
  // The same rule from the other side: from `TILES` with `TILES`, choosing `CONTENT` reports
  // `CONTENT` with `SPEAKER`, which turns the shared flag off. With `GALLERY` as the layout, only
  // the presentation changes.
  const choose = (chosen: RecordPresentationType) =>
    chosen === STAGE || defaultLayout === GALLERY
      ? onChange(chosen)
      : onChange(chosen, chosen === TILES ? WITH_TILES : SPEAKER);
  const item = (type: RecordPresentationType, imgSrc: string, labelId: MessageId) => (
    <PictureOptionItem
      name="presentation-layout"
      checked={layout === type}
      onChange={() => choose(type)}
      imgSrc={imgSrc}
      labelId={labelId}
    />
  );
  // Without the feature the stage choice isn't drawn, and the other two stay.
  return (
    <Picker question="settings.recording.recording_tile_description">
      {hasStage && item(STAGE, 'stage_view', 'settings.recording.stage_view')}
      {item(TILES, 'left_sidebar', 'settings.recording.record_tiles')}
      {item(CONTENT, 'content_only', 'settings.recording.dont_record_tiles')}
    </Picker>
  );
}

type Props = {
  layout: RecordDefaultType;
  presentation: RecordPresentationType;
  onChange: (layout: RecordDefaultType, presentation: RecordPresentationType) => void;
};

/** What a recording shows: of the people, and while something is presented. */
export const LayoutPickers = ({ layout, presentation, onChange }: Props) => (
  <>
    <RecordDefaultTypePicker
      layout={layout}
      presentationLayout={presentation}
      onChange={(chosen, other = presentation) => onChange(chosen, other)}
    />
    <RecordPresentationTypePicker
      layout={presentation}
      defaultLayout={layout}
      onChange={(chosen, other = layout) => onChange(other, chosen)}
    />
  </>
);
