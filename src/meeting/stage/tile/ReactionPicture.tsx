import { AssetPath } from '@/core/platform';
import { REACTIONS } from '@/meeting/commands';

/** A sign as a picture: not every device has letters for them. One that isn't among ours is written. */
export function ReactionPicture({ sign }: { sign: string }) {
  const name = REACTIONS.find(([, one]) => one === sign)?.[0];
  if (!name) return sign;
  return (
    <img
      className="reaction-picture"
      src={AssetPath.getPath(`/images/reactions/${name}.svg`)}
      alt=""
      draggable={false}
    />
  );
}
