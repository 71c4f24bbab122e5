/** Where static files (worklets, workers, images, sounds) are loaded from: the page's own origin. */
export const AssetPath = { getPath: (path: string): string => path };
