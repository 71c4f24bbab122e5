import { useCallback, useEffect, useState } from 'react';
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { MediaConfigActions, VideoActions } from '@/media';
import { ParticipantActions } from '@/meeting/state';
import { Account } from '@/session/account';
import { Site } from '@/session/site';
import { getDashboardUrl } from '@/ui/navigation';
import { readAdmission } from './joinView';

/** Out of the meeting, media included. Twice does no harm. */
function goOut(): void {
  ParticipantActions.leaveConference(false);
  void VideoActions.stop();
  MediaConfigActions.hangUp();
}

function goHome(): void {
  if (RequestHelper.getAutoCloseAndClearFlag()) window.close();
  const isVisitor = Account.isGuest() && !Platform.isPhoneShell();
  const front = isVisitor && Site.getInfo('marketing_url');
  if (front) RequestHelper.goToUrl(front);
  else RequestHelper.navigate(isVisitor ? Paths.START : getDashboardUrl());
}

/** Takes the viewer out of the meeting when they close its page or turn away from it. */
export function useLeaving() {
  const [isLeaving, setLeaving] = useState(false);
  const leave = useCallback(() => {
    goOut();
    setLeaving(true);
  }, []);
  useEffect(() => {
    // a page that the browser kept comes back as it was left: out of the meeting
    const comeBack = ({ persisted }: PageTransitionEvent) => persisted && location.reload();
    window.addEventListener('pagehide', leave);
    window.addEventListener('pageshow', comeBack);
    return () => {
      window.removeEventListener('pagehide', leave);
      window.removeEventListener('pageshow', comeBack);
      goOut();
    };
  }, [leave]);
  const turnAway = useCallback(() => {
    if (readAdmission() === 'waiting') ParticipantActions.leaveWaitingRoom();
    goHome();
    leave();
  }, [leave]);
  return { isLeaving, turnAway };
}
