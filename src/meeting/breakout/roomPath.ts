/** Where a room beside the meeting opens. */
export const roomPath = (id: number | string) => `/breakout/${encodeURIComponent(id)}`;
