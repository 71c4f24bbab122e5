import { AssetPath } from '@/core/platform';
import { REACTIONS } from './reactions';
import './reaction-picture.css';

/** A sign as a picture: not every device has letters for them. One that isn't among ours is written. */
export function ReactionPicture({ sign }: { sign: string }) {
  const name = REACTIONS.find(([, one]) => one === sign)?.[0];
  if (!name) return sign;
  return (
    <img
      className="reaction-picture"
      src={AssetPath.getPath(`/images/reactions/${name}.svg`)}
      alt={sign}
      draggable={false}
    />
  );
}
