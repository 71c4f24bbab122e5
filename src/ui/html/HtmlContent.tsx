import { createElement, type ReactNode, useMemo } from 'react';
import { classes } from '../classes';

const TAGS = new Set(
  'a b blockquote br code div em h1 h2 h3 h4 h5 h6 hr i li ol p pre s small span strong sub sup table tbody td th thead tr u ul'.split(
    ' ',
  ),
);
/** Their words are not for reading. */
const SILENT = new Set([
  'script',
  'style',
  'template',
  'title',
  'noscript',
  'iframe',
  'object',
  'svg',
  'math',
]);

/** Only addresses that open a page, a mail or a call. */
const safeAddress = (href: string | null) => {
  if (!href) return undefined;
  const address = URL.canParse(href, document.baseURI) ? new URL(href, document.baseURI) : undefined;
  return address && ['http:', 'https:', 'mailto:', 'tel:'].includes(address.protocol) ? href : undefined;
};

const drawn = (node: Node, key: number): ReactNode => {
  if (node.nodeType === Node.TEXT_NODE) return node.textContent;
  if (node.nodeType !== Node.ELEMENT_NODE) return null;
  const element = node as Element;
  const tag = element.localName;
  if (SILENT.has(tag)) return null;
  const children = [...element.childNodes].map(drawn);
  if (!TAGS.has(tag)) return children;
  const properties: Record<string, unknown> = { key };
  if (tag === 'a') {
    properties.href = safeAddress(element.getAttribute('href'));
    if (element.getAttribute('target') === '_blank') {
      properties.target = '_blank';
      properties.rel = 'noopener noreferrer';
    }
  }
  return createElement(tag, properties, ...(children.length ? children : []));
};

/**
 * Draws a site's own text with its marks, links and lists. The markup is read in a document that runs nothing,
 * and only harmless elements are built anew from it.
 */
export function HtmlContent({ html, className }: { html: string | null | undefined; className?: string }) {
  const content = useMemo(
    () => [...new DOMParser().parseFromString(html ?? '', 'text/html').body.childNodes].map(drawn),
    [html],
  );
  return <div className={classes('prose', className)}>{content}</div>;
}
