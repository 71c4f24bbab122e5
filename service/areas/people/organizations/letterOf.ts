import { themeOf } from '../../../../src/session/organization/companyLook';
import { linked } from '../../../ground/linked';
import { escaped } from '../../../ground/plainPage';
import type { Service } from '../../../ground/service';

/** A mail about one thing, as a card. All of it is text: nothing that people wrote becomes markup. */
export interface Letter {
  language: string;
  /** What it is about, in a few words above the title. */
  opening: string;
  title: string;
  /** The time of the meeting, in several lines. */
  when?: string | undefined;
  /** What the reader is asked to do. */
  button?: { name: string; url: string } | undefined;
  /** What somebody wrote about it. */
  text?: string | null | undefined;
  /** What people may need besides; those without a value are left out. */
  facts?: readonly { name: string; value: string | null; url?: string }[];
  /** A second way on, below the button. */
  link?: { name: string; url: string } | undefined;
}

const INK = '#1c1a16';
const QUIET = '#605e59';
const LINE = '#e3e2df';

/** The words on a colour that somebody chose: white, unless dark ones can be read better. */
function wordsOn(color: string): string {
  const [red, green, blue] = [1, 3, 5].map((place) => {
    const light = Number.parseInt(color.slice(place, place + 2), 16) / 255;
    return light <= 0.04045 ? light / 12.92 : ((light + 0.055) / 1.055) ** 2.4;
  }) as [number, number, number];
  const luminance = 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  return luminance > 0.2 ? INK : '#ffffff';
}

const paragraph = (markup: string, style: string) =>
  `<p style="margin: 0 0 16px; overflow-wrap: anywhere; white-space: pre-line; ${style}">${markup}</p>`;
const link = ({ name, url }: { name: string; url: string }, style: string) =>
  `<a href="${escaped(url)}" style="${style}">${escaped(name)}</a>`;

/** The largest logo that each mail carries. */
const MOST_BYTES = 200_000;

/** The letter as mail programs show it, with the company's logo and colour: what `mailbox.send` takes beside the text. */
export function letterOf(
  { data, files }: Pick<Service, 'data' | 'files'>,
  companyId: number,
  letter: Letter,
) {
  const { language, opening, title, when, button, text, facts = [], link: other } = letter;
  const company = data.organizations.find(({ id }) => id === companyId);
  const name = company?.name ?? data.site.display_name;
  const color = company?.accent_color || themeOf(company?.theme_id ?? data.site.theme_id).color;
  const size = company?.logo ? files.size(company.logo) : undefined;
  const logo = company?.logo && size && size <= MOST_BYTES ? company.logo : null;
  const head = logo
    ? `<img src="cid:logo" alt="${escaped(name)}" height="32" style="display: block; height: 32px; max-width: 240px; object-fit: contain; object-position: left">`
    : escaped(name);
  const rows = facts.flatMap(({ name, value, url }) =>
    value
      ? `<tr><td style="padding: 4px 16px 4px 0; color: ${QUIET}; vertical-align: top">${escaped(name)}</td><td style="padding: 4px 0; vertical-align: top; overflow-wrap: anywhere; white-space: pre-line">${url ? link({ name: value, url }, `color: ${INK}`) : escaped(value)}</td></tr>`
      : [],
  );
  const html = [
    `<div lang="${language}" style="padding: 24px 12px; background: #f6f5f2; color: ${INK}; font: 16px/1.5 'Hanken Grotesk', -apple-system, 'Segoe UI', Roboto, sans-serif">`,
    '<div style="max-width: 560px; margin: 0 auto">',
    `<div style="margin: 0 0 16px 4px; font-weight: 600">${head}</div>`,
    `<div style="padding: 28px 24px 12px; border: 1px solid ${LINE}; border-top: 4px solid ${color}; border-radius: 2px 2px 10px 10px; background: #ffffff">`,
    paragraph(escaped(opening), `margin-bottom: 4px; color: ${QUIET}`),
    `<h1 style="margin: 0 0 12px; font-size: 28px; font-weight: 500; line-height: 1.15; letter-spacing: -0.01em; overflow-wrap: anywhere">${escaped(title)}</h1>`,
    when && paragraph(escaped(when), ''),
    button &&
      `<p style="margin: 24px 0">${link(button, `display: inline-block; padding: 12px 32px; border-radius: 6px; background: ${color}; color: ${wordsOn(color)}; font-weight: 600; text-decoration: none`)}</p>`,
    text && paragraph(linked(text, `color: ${INK}`), ''),
    rows.length > 0 &&
      `<table role="presentation" style="width: 100%; margin: 0 0 16px; border-collapse: collapse; font-size: 14px">${rows.join('')}</table>`,
    other && paragraph(link(other, `color: ${INK}; font-weight: 600`), ''),
    '</div></div></div>',
  ];
  return { html: html.filter(Boolean).join('\n'), logo };
}
