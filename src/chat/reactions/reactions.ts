/** The signs that people in a meeting give each other, with the names of their pictures. */
export const REACTIONS = [
  ['thumbs-up', '👍'],
  ['face-thinking', '🤔'],
  ['face-hushed', '😯'],
  ['face-sad-sweat', '😓'],
  ['thumbs-down', '👎'],
  ['hands-clapping', '👏'],
  ['heart', '❤️'],
  ['face-smile', '🙂'],
  ['party-horn', '🎉'],
  ['face-grin-tears', '😂'],
] as const;
export type Reaction = (typeof REACTIONS)[number][1];
