import { z } from 'zod';

const Chat = z.object({
  host: z.url(),
  scriptUrl: z.url(),
  /** The id that its script gives to its frame. */
  frameId: z.string(),
  /** What it knows this brand by. */
  token: z.string(),
});

/** The outside chat with a support team, where a deployment has one: its script runs in our pages. */
export function supportChat({ SUPPORT_CHAT: text } = process.env): z.infer<typeof Chat> | undefined {
  if (!text) return undefined;
  try {
    return Chat.parse(JSON.parse(text));
  } catch {
    throw new Error(
      'SUPPORT_CHAT is no JSON with "host", "scriptUrl", "frameId" and "token": the first two are addresses.',
    );
  }
}
