/** What somebody was invited to in a host's own room, while the room still opens for others. */
export interface EarlyInvitation {
  readonly awaited: {
    readonly subject: string;
    readonly start_time: string;
    readonly organizer: string;
    readonly organizer_picture_url?: string | null;
  } | null;
}
