/*
 * Shuffles the meeting's music addresses once and walks through them with a counter that only
 * grows. When a piece finishes, the counter goes up by one, which picks the next address and
 * mounts a new player for it.
 */
import { shuffle } from 'es-toolkit';
import { useState } from 'react';
import { ConferenceCall } from '@/meeting/state';
import { RecordingPlayback } from '@/recordings/playback-bar';
import { Text } from '@/ui/text';

/**
 * Handed on to the player as they are, for each piece alike.
 */
type Props = { minimal?: boolean; autoplay?: boolean; autoplayTimeout?: number };

/** Plays the meeting's music, one piece after the other, without end. It can be silenced. */
export function HoldMusicPlayer(props: Props) {
  // The initialiser runs at mount only, so later renders keep the same order. A missing list
  // becomes an empty one.
  const [playlist] = useState(() => shuffle(ConferenceCall.get('hold_music_urls') ?? []));
  const [counter, setCounter] = useState(0);
  // Stays true once a piece has played, so the playlist's name doesn't vanish between two pieces.
  const [hasPlayed, setPlayed] = useState(false);
  const name = ConferenceCall.get('hold_music_playlist_name');
  // The remainder wraps round: with three pieces, counter 3 gives index 0 again. An empty list
  // gives 0 % 0, which is NaN, so there is no address and nothing is drawn.
  const url = playlist[counter % playlist.length];
  if (!url) return null;
  // The counter as key remounts the player even when the address stays the same, as in a list of
  // one piece.
  return (
    <div className="hold-music">
      <RecordingPlayback
        key={counter}
        id="playbackbar"
        url={url}
        ignoreError
        onPlaySuccess={() => setPlayed(true)}
        onAudioFinished={() => setCounter(counter + 1)}
        {...props}
      />
      {hasPlayed && name && (
        <span className="quiet">
          <Text id="waiting_room.hold_music_playlist_name" values={{ name }} />
        </span>
      )}
    </div>
  );
}
