/** What an account's share is called, of all that one person could take from the others: room, and time for their files. */
export const shareOf = (accountId: number): string => `account ${accountId}`;
