/*
 * Joins a show's podcast episodes to the store of uploads. `EpisodeList` fetches and draws them,
 * while the component here supplies the words for an empty list, the addresses and the host's
 * tools for an entry. A finished upload changes the string handed over as `news`, which makes the
 * list ask again.
 */
import { useStore } from '@/core/dispatcher';
import { buttonClasses } from '@/ui/button/Button';
import { classes } from '@/ui/classes';
import { Empty } from '@/ui/empty/Empty';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';
import { episodePath, showPath, summaryPath } from '../addresses';
import type { Episode, Show } from '../data';
import { DeleteEpisodeButton } from './DeleteEpisodeButton';
import { EpisodeArrival } from './EpisodeArrival';
import { EpisodeList } from './EpisodeList';
import { EpisodeUploads } from './EpisodeUploads';

/** What the host has published, or will. */
export function PodcastEpisodes({ show, count }: { show: Show; count: number }) {
  const { slug } = show;
  const editPath = (episode: Episode) => showPath(slug, `/episode/${episode.id}/edit`);
  // Grows by one with each upload that finishes: with a count of 12, `news` goes from "12 0" to
  // "12 1", and the list compares the two strings and fetches.
  const arrived = useStore(EpisodeUploads, EpisodeUploads.countArrived);
  return (
    <EpisodeList
      show={show}
      type="podcast"
      news={`${count} ${arrived}`}
      empty={
        <Empty
          icon="podcast"
          title={
            <Text
              id="errors.no_scheduled_podcasts"
              values={{
                createAnEpisode: (
                  <Link to={showPath(slug, '/episode/new')}>
                    <Text id="errors.create_an_episode" />
                  </Link>
                ),
              }}
            />
          }
        />
      }
      pathOf={({ id, summary_id }) => (summary_id ? summaryPath(summary_id) : episodePath(id))}
      actions={(episode) => <EpisodeArrival episode={episode} to={editPath(episode)} />}
      edit={(episode, changed) => (
        <>
          <EditLink episode={episode} to={editPath(episode)} />
          <DeleteEpisodeButton
            episode={episode}
            onDeleted={() => {
              // Comes before the list is asked again. An upload that still waits finds itself gone
              // when its turn comes and sends nothing; one on its way ends without a toast for an
              // episode that has been deleted.
              EpisodeUploads.forget(...EpisodeUploads.of(episode.id).map(({ key }) => key));
              changed();
            }}
          />
        </>
      )}
    />
  );
}

function EditLink({ episode, to }: { episode: Episode; to: string }) {
  const say = useMessage();
  return (
    <Link
      to={to}
      className={classes(buttonClasses({ look: 'clear' }), 'button--icon')}
      aria-label={`${say('episode.edit')}: ${episode.subject}`}
    >
      <Icon name="edit" size="small" />
    </Link>
  );
}
