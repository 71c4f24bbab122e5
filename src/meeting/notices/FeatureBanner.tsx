/*
 * Shows one banner at a time for what the viewer is presenting or practising, with a button that
 * acts on it. Three hooks watch the stores and add or remove their banner in the shared slice;
 * `FeatureBanner` reads the whole list back from there and takes turns through it. The slice holds
 * the words, icon and colour, and the button's action is looked up here by the banner's id.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { sliceStore, useShallowEqualSelector } from '@/core/slices';
import { MediaActions, MediaStreamStore } from '@/media';
import { CallCard, cards, hasCallCard } from '@/meeting/cards';
import { SharableDocument } from '@/meeting/documents';
import { ConferenceCall, ParticipantStore, Presentations } from '@/meeting/state';
import { Notice, NoticeAction } from '@/ui/notices/Notice';
import { Text } from '@/ui/text';
import { BannerId, banners } from './banners';

const SHOWN_MS = 5_000;

/**
 * Being a full `Record`, this doesn't compile when a `BannerId` has no action.
 */
const actions: Readonly<Record<BannerId, () => void>> = {
  [BannerId.MEDIA_FILE]: MediaActions.closePresentMediaControls,
  [BannerId.DOCUMENT]: () => Presentations.stop('document'),
  [BannerId.PRACTICE_MODE]: () => void sliceStore.dispatch(cards.show(CallCard.START_STREAMING)),
};

function useMediaFileBanner(): void {
  const isPresenting = useStore(
    MediaStreamStore,
    () => MediaStreamStore.getMediaFileBeingPresented() !== null,
  );
  // Runs on mount too, so a banner left in the slice is removed when nothing is being presented.
  useEffect(() => {
    sliceStore.dispatch(
      isPresenting ? banners.addMediaPresentationBanner() : banners.removeMediaPresentationBanner(),
    );
  }, [isPresenting]);
}

function useDocumentBanner(): void {
  const isPresenting = useStore(SharableDocument, SharableDocument.isOwn);
  useEffect(() => {
    sliceStore.dispatch(
      isPresenting ? banners.addDocumentPresentationBanner() : banners.removeDocumentPresentationBanner(),
    );
  }, [isPresenting]);
}

/** Until a webinar is broadcast its hosts are among themselves. The banner is set to the form that is wanted. */
function usePracticeBanner(): void {
  const isLeading = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const hasWebinars = useStore(Features, () => Features.enabled('FEATURE_FLAG_WEBINAR'));
  const [isWebinar, isStreaming, isStarting] = useStore(ConferenceCall, () => [
    Boolean(ConferenceCall.get('is_webinar')),
    ConferenceCall.isStreaming(),
    ConferenceCall.isInitializingStreaming(),
  ]);
  // Every condition has to hold, so the banner goes as soon as the stream runs, the viewer stops
  // being a moderator or the card for starting a stream is no longer there.
  const isPractising =
    isLeading && hasWebinars && isWebinar && !isStreaming && hasCallCard(CallCard.START_STREAMING);
  useEffect(() => {
    // This only builds the action; it is dispatched below if the viewer is practising.
    // `isStarting` is a dependency of the effect so that the banner changes its form while the
    // stream is being set up.
    const started = isStarting
      ? banners.addWebinarPracticeModeBannerInitializing()
      : banners.addWebinarPracticeModeBanner();
    sliceStore.dispatch(isPractising ? started : banners.removeWebinarPracticeModeBanner());
  }, [isPractising, isStarting]);
}

/** What the viewer does for everybody, one after the other where there are several, each with its way to end it. */
export function FeatureBanner() {
  useMediaFileBanner();
  useDocumentBanner();
  usePracticeBanner();
  const all = useShallowEqualSelector(banners.getAll());
  const [turn, setTurn] = useState(0);
  const count = all.length;
  useEffect(() => {
    // A single banner needs no timer. The interval starts afresh only when the number of banners
    // changes.
    if (count < 2) return undefined;
    const timer = setInterval(() => setTurn((before) => before + 1), SHOWN_MS);
    return () => clearInterval(timer);
  }, [count]);
  // `turn` just counts up, and the remainder picks the banner: turn 5 of 3 banners gives index 2,
  // the last. With no banners the remainder is `NaN`, which finds nothing, so nothing is rendered.
  const banner = all[turn % count];
  if (!banner) return null;
  return (
    <Notice
      key={banner.id}
      kind={banner.color === 'warning' ? 'waiting' : 'live'}
      icon={banner.icon}
      actions={
        <NoticeAction isMain disabled={banner.primary_button_disabled} onClick={actions[banner.id]}>
          <Text id={banner.primary_button_text} />
        </NoticeAction>
      }
    >
      <Text id={banner.description} />
    </Notice>
  );
}
