import { useMessage } from '@/ui/text';
import { REACTIONS } from './reactions';

/** What a sign is called, for people who don't see it. One that isn't among ours speaks for itself. */
export function useReactionName(): (sign: string) => string {
  const say = useMessage();
  return (sign) => {
    const name = REACTIONS.find(([, one]) => one === sign)?.[0];
    return name ? say(`reactions.${name}`) : sign;
  };
}
