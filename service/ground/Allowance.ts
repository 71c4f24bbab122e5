import type { WebSocket } from 'ws';

/** How much a browser may send at once: joining a large meeting, or coming back to it, takes much. */
const AT_ONCE_MS = 1_000;
/** Afterwards, the part of the processor that one browser's messages may take. */
const SHARE = 0.1;

/** What this process has computed so far, in milliseconds. */
export const processorTime = () => {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1_000;
};

/**
 * How long one browser's messages may keep the service busy. One guest who sends without end would otherwise stop every
 * meeting of every company: now they only wait for themselves.
 */
export class Allowance {
  private spent = 0;
  private at: number;
  /** How many share it: what it allows grows with them. */
  private readonly people: number;
  private readonly now: () => number;

  constructor(people = 1, now = () => performance.now()) {
    this.people = people;
    this.now = now;
    this.at = now();
  }

  spend(ms: number) {
    const now = this.now();
    this.spent = Math.max(0, this.spent - (now - this.at) * SHARE * this.people) + ms;
    this.at = now;
  }

  /** How long they have to wait before their next message is read. */
  get wait() {
    this.spend(0);
    return Math.max(0, this.spent - AT_ONCE_MS * this.people) / (SHARE * this.people);
  }

  /** Counts what the messages of a socket cost, whose listeners `open` adds, and reads on when they may go on. */
  follow(socket: WebSocket, open: () => void) {
    let began = 0;
    let isResting = false;
    socket.on('message', () => {
      began = processorTime();
    });
    open();
    const goOn = () => {
      const { wait } = this;
      isResting = wait > 0;
      if (isResting) setTimeout(goOn, wait).unref();
      else if (socket.readyState === socket.OPEN) socket.resume();
    };
    socket.on('message', () => {
      this.spend(processorTime() - began);
      if (isResting || this.wait === 0) return;
      socket.pause();
      goOn();
    });
  }
}
