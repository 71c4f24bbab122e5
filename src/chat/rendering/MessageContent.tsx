import { memo } from 'react';
import Markdown, { type Components, type Options } from 'react-markdown';
import rehypeSanitize, { defaultSchema } from 'rehype-sanitize';
import remarkGfm from 'remark-gfm';
import { MessageLink } from './MessageLink';
import { markupAsText } from './markupAsText';
import { messageMarkdown } from './messageMarkdown';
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

/** The words of a message. */
export const MessageContent = memo(function MessageContent({ uuid, emojiOnly = false, content }: Props) {
  return (
    <div id={uuid} className="message__content">
      {emojiOnly ? (
        <span className="emoji">{content}</span>
      ) : (
        <Markdown
          components={components}
          remarkPlugins={remarkPlugins}
          rehypePlugins={rehypePlugins}
          // Each link is looked at where it is drawn.
          urlTransform={(address) => address}
        >
          {messageMarkdown(content)}
        </Markdown>
      )}
    </div>
  );
});
