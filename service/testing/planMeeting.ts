import { type Meeting, newMeeting } from '../areas/calls/meetings/Meeting';
import type { RunningService } from '../ground/service';

/** A meeting of its own for a test, with the demo's first host. */
export function planMeeting(service: RunningService, more: Partial<Meeting> = {}): Meeting {
  const [host] = service.data.accounts;
  const id = service.newId();
  const meeting = newMeeting(host!, { id, access_code: String(9_000_000_000 + id), ...more });
  service.data.meetings.push(meeting);
  return meeting;
}
