/*
 * Shows the current arrangement of people and lets the viewer change it, reading stores through
 * `useStore` so that it follows them. Where `InCallViewStore` allows all views, it is a labelled
 * button that opens `LayoutPopover`; otherwise it is `SwitchButton`, which flips straight between
 * the gallery and the bottom tiles. A spotlight or a popped-out window disables both forms. The
 * arrangement comes in as `view`, while the rest is read here and handed down as props.
 */
import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import {
  ConferenceCall,
  InCallViewActions,
  InCallViewStore,
  ParticipantSection,
  PopoutStore,
} from '@/meeting/state';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { hasStageView } from '../layout/hasStageView';
import { HiddenSpeakerTip } from './HiddenSpeakerTip';
import { LayoutPopover } from './LayoutPopover';

const { GALLERY, TILES_LEFT, TILES_BOTTOM } = InCallViewType;

/**
 * The gallery has no `onStage` label, so the button falls back to `label` there even while the
 * stage is shown.
 */
const looks: Readonly<Record<InCallViewType, { icon: IconName; label: MessageId; onStage?: MessageId }>> = {
  [GALLERY]: { icon: 'grid', label: 'button_bar.gallery' },
  [TILES_LEFT]: {
    icon: 'left-side-view',
    label: 'button_bar.left_sidebar',
    onStage: 'button_bar.left_stage',
  },
  [TILES_BOTTOM]: { icon: 'bottom-view', label: 'button_bar.bottom_bar', onStage: 'button_bar.bottom_stage' },
};

/** How people are arranged, and the way to change it. */
export function ViewModeControl({ view, isModerator }: { view: InCallViewType; isModerator: boolean }) {
  const say = useMessage();
  const isSpotlighted = useStore(ConferenceCall, () => Boolean(ConferenceCall.getSpotlightedParticipantId()));
  const isPoppedOut = useStore(PopoutStore, PopoutStore.isPoppedOut);
  const hasPresenter = useStore(ParticipantSection, () => ParticipantSection.getPresenter() !== undefined);
  // The page is followed through its own event, not through the default one that the other reads
  // rely on.
  const page = useStore(ParticipantSection, ParticipantSection.getCurrentPage, {
    event: 'GALLERY_PAGE_CHANGED',
  });
  const [isAuto, isStageView] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_AUTO_STAGE_VIEW'),
    Features.enabled('FEATURE_FLAG_STAGE_VIEW'),
  ]);
  const isOnStage = useStore(ParticipantSection, hasStageView);
  const { icon, label, onStage } = looks[view];
  const title = say(isPoppedOut ? 'button_bar.view_mode.disabled' : 'button_bar.gallery_mode_tooltip');
  // The tip belongs to later gallery pages: on page 0, or outside the gallery, this is `false`,
  // for which React renders nothing.
  const tip = view === GALLERY && page > 0 && <HiddenSpeakerTip isModerator={isModerator} />;
  // This return has to stay below the hooks, since React needs them to run in the same order on
  // every render.
  if (!InCallViewStore.allowAllViews())
    return (
      <>
        {tip}
        <SwitchButton isGallery={view === GALLERY} isPoppedOut={isPoppedOut} isSpotlighted={isSpotlighted} />
      </>
    );
  return (
    <>
      {tip}
      <PopoverAnchor placement="bottom" disabled={isSpotlighted || isPoppedOut}>
        <button type="button" className="room__fact" title={title}>
          <Icon name={icon} size="small" />
          <span className="room__word">
            <Text id={(isOnStage && onStage) || label} />
          </span>
        </button>
        <LayoutPopover
          view={view}
          autoStageView={isAuto}
          applyStageView={isStageView}
          isViewingPresentation={hasPresenter}
        />
      </PopoverAnchor>
    </>
  );
}

type SwitchProps = { isGallery: boolean; isPoppedOut: boolean; isSpotlighted: boolean };

/** A phone has but two views to choose from. */
function SwitchButton({ isGallery, isPoppedOut, isSpotlighted }: SwitchProps) {
  const say = useMessage();
  // Label and icon name the view that a click leads to, not the present one: in the gallery they
  // offer the speaker.
  const wish = isGallery ? 'button_bar.speaker_mode' : 'button_bar.gallery_mode';
  const label = say(isPoppedOut ? 'button_bar.view_mode.disabled' : wish);
  // The two directions have separate conditions: leaving asks whether gallery mode is on, entering
  // asks whether the gallery may be toggled.
  const canSwitch = useStore(InCallViewStore, () =>
    isGallery ? InCallViewStore.isGalleryMode() : InCallViewStore.isGalleryViewToggleable(),
  );
  return (
    <button
      type="button"
      className="room__fact"
      title={label}
      aria-label={label}
      disabled={isPoppedOut || isSpotlighted || !canSwitch}
      onClick={() => InCallViewActions.changeInCallView(isGallery ? TILES_BOTTOM : GALLERY)}
    >
      <Icon name={isGallery ? 'bottom-view' : 'grid'} size="small" />
    </button>
  );
}
