import { memo } from 'react';
import Markdown, { type Components, type Options } from 'react-markdown';
import rehypeSanitize, { defaultSchema } from 'rehype-sanitize';
import remarkGfm from 'remark-gfm';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { ReactionPicture } from '../reactions/ReactionPicture';
import { isCheapMarkdown } from './isCheapMarkdown';
import { MessageLink } from './MessageLink';
import { markupAsText } from './markupAsText';
import { messageMarkdown, messageParts } from './messageMarkdown';
import './message-content.css';

type Props = {
  uuid?: string | undefined;
  emojiOnly?: boolean;
  content: string;
};

const components: Components = {
  a: ({ href, title, children }) => (
    // "www.…" was made a plain http address on the way.
    <MessageLink href={href === `http://${children}` ? `${children}` : href} title={title}>
      {children}
    </MessageLink>
  ),
  img: ({ src, title, alt }) => (
    <MessageLink href={typeof src === 'string' ? src : undefined} title={title || alt}>
      {alt || src}
    </MessageLink>
  ),
};

/** A message has no title: what looks like one is said with weight. */
const tagNames = (defaultSchema.tagNames ?? []).filter((name) => !/^(h\d|input|picture|source)$/.test(name));
const schema = {
  ...defaultSchema,
  tagNames,
  // Ids are for our own links.
  clobberPrefix: 'message-',
  protocols: { ...defaultSchema.protocols, href: ['http', 'https', 'mailto', 'tel'] },
};
const remarkPlugins: Options['remarkPlugins'] = [remarkGfm, markupAsText];
const rehypePlugins: Options['rehypePlugins'] = [[rehypeSanitize, schema]];

/** Words as they were typed, sign by sign. */
export const PlainWords = ({ children }: { children: string }) => (
  <p className="message__plain">{children}</p>
);

function Words({ content }: { content: string }) {
  const parts = messageParts(content);
  const words = parts.flatMap(({ isCode, text }) => (isCode ? [] : text));
  if (!isCheapMarkdown(words.join('\n'))) return <PlainWords>{content}</PlainWords>;
  return parts.map(({ isCode, text }, place) =>
    isCode ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the parts of a message never change places
      <pre key={place}>
        <code>{`${text}\n`}</code>
      </pre>
    ) : (
      <Markdown
        // biome-ignore lint/suspicious/noArrayIndexKey: the same
        key={place}
        components={components}
        remarkPlugins={remarkPlugins}
        rehypePlugins={rehypePlugins}
        // Each link is looked at where it is drawn.
        urlTransform={(address) => address}
      >
        {messageMarkdown(text)}
      </Markdown>
    ),
  );
}

/** The words of a message. Whatever they are, they take nothing else off the screen. */
export const MessageContent = memo(function MessageContent({ uuid, emojiOnly = false, content }: Props) {
  return (
    <div id={uuid} className="message__content">
      {emojiOnly ? (
        <span className="emoji">
          <ReactionPicture sign={content} />
        </span>
      ) : (
        <ErrorBoundary place={content} errorPage={<PlainWords>{content}</PlainWords>}>
          <Words content={content} />
        </ErrorBoundary>
      )}
    </div>
  );
});
