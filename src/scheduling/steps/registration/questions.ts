/** What visitors can be asked beside their name and address, by the ids that the service knows. */
export const QUESTIONS = [4, 5, 6, 7, 8, 9, 10, 12] as const;
