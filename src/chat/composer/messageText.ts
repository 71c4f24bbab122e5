/** Code keeps every character; what stands between is written for people. */
const CODE = /(```[\s\S]*?(?:```|$)|`[^`\n]+`)/;
const LINK = /\[((?:\\.|[^\]\\])*)\]\(([^()\s]*(?:\([^()\s]*\)[^()\s]*)*)\)/g;
const ADDRESS = /\b(?:https?:\/\/|www\.)\S+/g;
const PICTURE = /!?\[[^\]]*\]\((data:[^)]*)\)/gi;
const NAMED: Readonly<Record<string, string>> = {
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&nbsp;': '\u00a0',
};

const bare = (text: string) => text.replace(/\\([!-/:-@[-`{-~])/g, '$1');

function decode(text: string): string {
  return (
    text
      .replace(/&#(x?)([\da-f]+);/gi, (whole, isHex, digits) => {
        const code = Number.parseInt(digits, isHex ? 16 : 10);
        return code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : whole;
      })
      .replace(/&(?:lt|gt|quot|nbsp);/g, (name) => NAMED[name]!)
      // What would be read as a sign again stays written out.
      .replace(/&amp;(?!#?\w+;)/g, '&')
  );
}

const plain = (text: string) =>
  decode(text)
    // An address that was typed is only that.
    .replace(LINK, (link, words: string, address: string) =>
      [address, `mailto:${address}`].includes(bare(words)) ||
      address.replace(/^(https?:\/\/|mailto:)/, '') === bare(words)
        ? bare(words)
        : link,
    )
    .replace(ADDRESS, bare)
    .replaceAll('\n\n', '\n');

export interface WrittenMessage {
  readonly text: string;
  /** Pictures that stood in it, as data addresses. They are sent as files. */
  readonly pictures: readonly string[];
}

/** What the editor holds, as it is sent: one line under the other, without signs that only the editor needs. */
export function messageText(markdown: string): WrittenMessage {
  const pictures: string[] = [];
  const text = markdown
    .replace(PICTURE, (_, address: string) => {
      pictures.push(address);
      return '';
    })
    .split(CODE)
    .map((part, place) => (place % 2 === 1 ? part : plain(part)))
    .join('');
  return { text: text.trimEnd(), pictures };
}
