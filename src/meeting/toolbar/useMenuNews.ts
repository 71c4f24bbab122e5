import { type Command, useCommands } from '@/meeting/commands';

/** Whether something in a closed menu wants to be seen: people who wait, before all that is merely new. */
export const useMenuNews = (commands: readonly Command[]): 'waiting' | 'new' | undefined =>
  useCommands(commands, (all) => {
    const news = all.map((command) => command.look()).filter((look) => look?.badge);
    if (news.length === 0) return undefined;
    return news.some((look) => look?.isWaiting) ? 'waiting' : 'new';
  });
