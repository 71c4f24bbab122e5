import { useEffect, useState } from 'react';
import { ListBox, ListBoxItem } from 'react-aria-components/ListBox';
import { GridLayout, Size, Virtualizer } from 'react-aria-components/Virtualizer';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { SearchInput } from '@/ui/form/SearchInput';
import { Text, useIntl, useMessage } from '@/ui/text';
import { emojisIn, englishEmojis, plainWords } from './emojis';
import './emoji-picker.css';

const GRID = { minItemSize: new Size(36, 36), maxItemSize: new Size(36, 36), minSpace: new Size(0, 0) };

/** The emojis, with English names until those of the language on screen have come. */
function useEmojis() {
  const { locale } = useIntl();
  const [emojis, setEmojis] = useState(englishEmojis);
  useEffect(() => {
    let isWanted = true;
    emojisIn(locale).then(
      (named) => isWanted && setEmojis(named),
      (error) => Logger.warn('EmojiPicker', error),
    );
    return () => {
      isWanted = false;
    };
  }, [locale]);
  return emojis;
}

/** The emojis in their usual order, or those whose names hold what is looked for. */
export function EmojiPicker({ onChoose }: { onChoose: (emoji: string) => void }) {
  const say = useMessage();
  const [search, setSearch] = useState('');
  const emojis = useEmojis();
  const wanted = plainWords(search.trim());
  const found = wanted === '' ? emojis : emojis.filter(({ words }) => words.includes(wanted));
  return (
    <div className="emoji-picker">
      <SearchInput
        // the window was there before the picker, and had no field to begin in
        autoFocus={Platform.isAutoFocusAllowed()}
        value={search}
        onChange={setSearch}
        placeholder={say('chat.emoji.search')}
      />
      <Virtualizer layout={GridLayout} layoutOptions={GRID}>
        <ListBox
          aria-label={say('chat.emoji')}
          className="emoji-picker__list"
          layout="grid"
          items={found}
          selectionMode="none"
          renderEmptyState={() => <Text id="chat.emoji.none" />}
          onAction={(key) => onChoose(String(key))}
        >
          {({ id, name }) => (
            <ListBoxItem id={id} textValue={name} aria-label={name} className="emoji-picker__one">
              {id}
            </ListBoxItem>
          )}
        </ListBox>
      </Virtualizer>
    </div>
  );
}
