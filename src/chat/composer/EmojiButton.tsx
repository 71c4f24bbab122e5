import { lazy, Suspense, useState } from 'react';
import { IconButton } from '@/ui/button/IconButton';
import { Loading } from '@/ui/loading/Loading';
import { Popover, PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';

const EmojiPicker = lazy(async () => ({ default: (await import('./EmojiPicker')).EmojiPicker }));

/** Offers all emojis. */
export function EmojiButton({ onEmojiInput }: { onEmojiInput: (emoji: string) => void }) {
  const say = useMessage();
  const [isOpen, setOpen] = useState(false);
  return (
    <PopoverAnchor placement="top start" open={isOpen} onOpenChange={setOpen}>
      <IconButton icon="face-smile" size="small" label={say('chat.emoji')} />
      <Popover aria-label={say('chat.emoji')}>
        <Suspense fallback={<Loading />}>
          <EmojiPicker
            onChoose={(emoji) => {
              setOpen(false);
              onEmojiInput(emoji);
            }}
          />
        </Suspense>
      </Popover>
    </PopoverAnchor>
  );
}
