/*
 * Draws the top of a show's page: the way back, cover, name and what the host can begin, along
 * with the links to publish, edit or delete the show. A running import takes away the editing of
 * the cover and the buttons for new episodes and streams, and shows progress instead. Deleting
 * goes through a confirmation, which calls the API and then leads back to the list of shows if the
 * host is still on the page.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { Paths } from '@/core/constants';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { Badge } from '@/ui/badge/Badge';
import { buttonClasses } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, publicPath, schedulePath, showPath, studioPath } from '../addresses';
import { type Episode, type Show, ShowAPI } from '../data';
import { Cover } from '../manager/ShowTile';
import { UploadShowImageModal } from '../manager/UploadShowImageModal';
import { RatingBadge } from './RatingBadge';

/** The way back: "My Podcasts / Small Hours". The page's own name stands below it, large. */
export function ShowBreadcrumb({ show }: { show?: Show }) {
  // Without a show just the first step is drawn. `ShowHeader` uses it that way, as it prints the
  // name and the rating itself.
  return (
    <p className="crumbs">
      <Link to={Paths.SHOWS}>
        <Text id="breadcrumb.show.title" />
      </Link>
      {show && (
        <>
          <span aria-hidden="true">/</span>
          <Link to={showPath(show.slug)}>{show.name}</Link>
          <RatingBadge show={show} />
        </>
      )}
    </p>
  );
}

/** A show's cover and name, and what its host begins here. */
export function ShowHeader({ show, nextLiveEvent }: { show: Show; nextLiveEvent: Episode | null }) {
  const say = useMessage();
  // "validated" is the status of an import still under way. `ShowPage` tests for the same value to
  // leave out the tabs, so the two have to change together.
  const isImporting = show.rss_import_status === 'validated';
  // The look of the less pressing links. While an event is active, "join" has the accent and "new
  // episode" steps back to this look; otherwise "new episode" is the prominent one.
  const quiet = buttonClasses({ look: 'tertiary', size: 'large' });
  return (
    <header className="marquee">
      <title>{show.name}</title>
      {isImporting ? (
        <Cover show={show} />
      ) : (
        <button
          type="button"
          className="cover-button"
          aria-label={say('upload_image.modal.upload_show_title')}
          onClick={() => ModalActions.show(<UploadShowImageModal show={show} />)}
        >
          <Cover show={show} />
          <Icon name="edit" />
        </button>
      )}
      <ShowBreadcrumb />
      <div className="marquee__in">
        <h1 className="poster">{show.name}</h1>
        <p className="lead">{show.description}</p>
        {isImporting ? (
          <p className="marquee__do" role="status">
            <Badge kind="live">
              <Text id="show_page.header.rss_import_inprogress" />
            </Badge>
            {show.rss_import && (
              <span className="small quiet">
                <Text
                  id="import_show.progress"
                  values={{ done: show.rss_import.done, total: show.rss_import.total }}
                />
              </span>
            )}
          </p>
        ) : (
          <>
            <p className="small quiet marquee__id">
              <Text id="show_page.header.show_id" values={{ showId: show.original_key }} />
              {' · '}
              <RatingBadge show={show} />
            </p>
            <div className="marquee__do">
              {nextLiveEvent?.active ? (
                <Link
                  id="activeEpisodeLink"
                  to={studioPath(nextLiveEvent.id)}
                  className={buttonClasses({ look: 'accent', size: 'large' })}
                >
                  <Text id="show_page.header.join" />
                </Link>
              ) : null}
              <Link
                to={showPath(show.slug, '/episode/new')}
                className={nextLiveEvent?.active ? quiet : buttonClasses({ size: 'large' })}
              >
                <Text id="new_episode_button.new_episode" />
              </Link>
              <ScheduleLink
                id="schedule"
                pathname={schedulePath(show.name)}
                options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
                className={quiet}
              >
                <Text id="new_episode_button.new_live_stream" />
              </ScheduleLink>
            </div>
          </>
        )}
      </div>
    </header>
  );
}

/** What else the host does with a show. */
export function ShowLinks({ show }: { show: Show }) {
  const navigate = useNavigate();
  // Going to the list is handed in as a callback, so the modal decides when, and whether, it
  // happens.
  const remove = () =>
    ModalActions.show(<DeleteShowModal show={show} onDeleted={() => navigate(Paths.SHOWS)} />);
  return (
    <nav className="links">
      <ExternalLink href={publicPath(show.slug)} target="_blank">
        <Text id="show_manager.header.view_podcast_site" />
      </ExternalLink>
      <Link to={showPath(show.slug, '/publish')}>
        <Text id="show_manager.header.publish_podcast" />
      </Link>
      <Link to={editPath(show.slug)}>
        <Text id="show_manager.header.edit_podcast" />
      </Link>
      <Link id="delete" onClick={remove}>
        <Text id="show_manager.header.delete_podcast" />
      </Link>
    </nav>
  );
}

function DeleteShowModal({ show, onDeleted }: { show: Show; onDeleted: () => void }) {
  // Never set back to false, because the modal is closed whether the deletion succeeds or fails.
  const [isDeleting, setDeleting] = useState(false);
  const confirm = async () => {
    // This and the next line have to run before the request is awaited: they take hold of the
    // modal and the place as they are when the host confirms. By the time the answer comes, the
    // host may have gone elsewhere.
    const close = ModalActions.closer();
    const isStillHere = rememberPlace();
    setDeleting(true);
    const { error } = await ShowAPI.remove(show);
    close();
    // A failed deletion leaves the host on the page, with a toast as the sole sign, since the
    // modal is closed by then.
    if (error !== undefined) {
      Toasts.error(<Text id="delete_show.confirm_delete.error" />);
      return;
    }
    Toasts.success(<Text id="delete_show.confirm_delete.successful" />);
    // The toast appears wherever the host is now, but the way to the list is taken just when they
    // haven't left. Without the check, a slow answer would pull them away from another page.
    if (isStillHere()) onDeleted();
  };
  // one that is on the air goes on
  const coming = show.live_event_episode_count - show.past_live_event_episode_count;
  // The warning about streams is for those yet to begin. With 5 live episodes of which 4 are past,
  // `coming` is 1: if the next one is active, 1 > 1 fails and nothing is said; if it is not, 1 > 0
  // holds and the warning shows.
  return (
    <ConfirmModal
      role="alertdialog"
      title={<Text id="delete_show.confirm_delete.title" />}
      cancel={<Text id="delete_show.cancel_delete" />}
      onCancel={ModalActions.hide}
      confirm={<Text id="delete_show.confirm_delete" />}
      confirmType="error"
      loading={isDeleting}
      onConfirm={() => void confirm()}
    >
      <p className="strong">{show.name}</p>
      <p>
        <Text id="delete_show.confirm_delete.description" />
      </p>
      {coming > (show.next_episode?.active ? 1 : 0) && (
        <p>
          <Text id="delete_show.confirm_delete.streams" />
        </p>
      )}
    </ConfirmModal>
  );
}
