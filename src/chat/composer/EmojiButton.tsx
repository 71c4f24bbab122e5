/*
 * Holds a small icon button and a popover with the emoji picker; a choice in the picker closes the
 * popover and is then passed on through `onEmojiInput`.
 */
import { useState } from 'react';
import { IconButton } from '@/ui/button/IconButton';
import { Unavailable } from '@/ui/error/Unavailable';
import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';
import { Popover, PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';

/**
 * The dynamic import keeps the picker apart from the code of this button; one element stands in
 * while it loads, another if that fails.
 */
const EmojiPicker = late(async () => (await import('./EmojiPicker')).EmojiPicker, {
  meanwhile: <Loading />,
  failed: <Unavailable />,
});

/** Offers all emojis. */
export function EmojiButton({ onEmojiInput }: { onEmojiInput: (emoji: string) => void }) {
  const say = useMessage();
  const [isOpen, setOpen] = useState(false);
  return (
    <PopoverAnchor placement="top start" open={isOpen} onOpenChange={setOpen}>
      <IconButton icon="face-smile" size="small" label={say('chat.emoji')} />
      <Popover aria-label={say('chat.emoji')}>
        <EmojiPicker
          onChoose={(emoji) => {
            // Choosing doesn't close the popover by itself: `isOpen` rules it.
            setOpen(false);
            onEmojiInput(emoji);
          }}
        />
      </Popover>
    </PopoverAnchor>
  );
}
