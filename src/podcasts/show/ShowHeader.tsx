import { useState } from 'react';
import { useNavigate } from 'react-router';
import { Paths } from '@/core/constants';
import { ScheduleLink } from '@/scheduling/schedule-link';
import { buttonClasses } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { PageHead } from '@/ui/frames/Page';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { ConfirmModal, ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { editPath, publicPath, schedulePath, showPath, studioPath } from '../addresses';
import { type Episode, type Show, ShowAPI } from '../data';
import { Cover } from '../manager/ShowTile';

/** Where one is, and the way back: "My Podcasts / Small Hours / Publish". */
export function ShowBreadcrumb({ show, children }: { show: Show; children?: React.ReactNode }) {
  return (
    <nav className="line line--wrap small">
      <Link to={Paths.SHOWS}>
        <Text id="breadcrumb.show.title" />
      </Link>
      <span aria-hidden="true">/</span>
      {children ? (
        <>
          <Link to={showPath(show.slug)}>{show.name}</Link>
          <span aria-hidden="true">/</span>
          <span aria-current="page">{children}</span>
        </>
      ) : (
        <span aria-current="page">{show.name}</span>
      )}
      <RatingBadge show={show} />
    </nav>
  );
}

function RatingBadge({ show }: { show: Show }) {
  const say = useMessage();
  return (
    <span className="quiet" title={say(`rating.description.${show.rating}`)}>
      <Text id={`rating.label.${show.rating}`} />
    </span>
  );
}

/** A show's name and cover, and all that its host can do with it. */
export function ShowHeader({ show, nextLiveEvent }: { show: Show; nextLiveEvent: Episode | null }) {
  const say = useMessage();
  const navigate = useNavigate();
  const isImporting = show.rss_import_status === 'validated';
  return (
    <>
      <ShowBreadcrumb show={show} />
      <PageHead title={show.name}>
        {!isImporting && (
          <>
            {nextLiveEvent?.active ? (
              <Link
                id="activeEpisodeLink"
                to={studioPath(nextLiveEvent.id)}
                className={buttonClasses({ look: 'accent' })}
              >
                <Text id="show_page.header.join" />
              </Link>
            ) : null}
            <Link
              to={showPath(show.slug, '/episode/new')}
              className={buttonClasses({ look: nextLiveEvent?.active ? 'tertiary' : 'primary' })}
            >
              <Text id="new_episode_button.new_episode" />
            </Link>
            <ScheduleLink
              id="schedule"
              pathname={schedulePath(show.name)}
              options={{ publishAsPodcast: show.publish_as_podcast, showSlug: show.slug }}
              className={buttonClasses({ look: 'tertiary' })}
            >
              <Text id="new_episode_button.new_live_stream" />
            </ScheduleLink>
            <Link to={showPath(show.slug, '/publish')} className={buttonClasses({ look: 'tertiary' })}>
              <Text id="show_manager.header.publish_podcast" />
            </Link>
            <IconButton
              icon="edit"
              label={say('show_manager.header.edit_podcast')}
              onClick={() => navigate(editPath(show.slug))}
            />
            <IconButton
              id="delete"
              icon="trash"
              label={say('show_manager.header.delete_podcast')}
              onClick={() =>
                ModalActions.show(<DeleteShowModal show={show} onDeleted={() => navigate(Paths.SHOWS)} />)
              }
            />
          </>
        )}
      </PageHead>
      <div className="show-head">
        <Cover image={show.image} />
        <div className="stack">
          {isImporting ? (
            <p role="status">
              <Text id="show_page.header.rss_import_inprogress" />
            </p>
          ) : (
            <>
              <p>{show.description}</p>
              <p>
                <Text id="show_page.header.show_id" values={{ showId: show.original_key }} />
              </p>
              <ExternalLink href={publicPath(show.slug)} target="_blank">
                <Text id="show_manager.header.view_podcast_site" />
              </ExternalLink>
            </>
          )}
        </div>
      </div>
    </>
  );
}

function DeleteShowModal({ show, onDeleted }: { show: Show; onDeleted: () => void }) {
  const [isDeleting, setDeleting] = useState(false);
  const confirm = async () => {
    setDeleting(true);
    const { error } = await ShowAPI.remove(show);
    ModalActions.hide();
    if (error !== undefined) {
      Toasts.error(<Text id="delete_show.confirm_delete.error" />);
      return;
    }
    Toasts.success(<Text id="delete_show.confirm_delete.successful" />);
    onDeleted();
  };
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
      <Text id="delete_show.confirm_delete.description" />
    </ConfirmModal>
  );
}
