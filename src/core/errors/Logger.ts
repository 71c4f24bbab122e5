type Level = 'debug' | 'info' | 'warn' | 'error';

/** The one way to the console. The first value is a label by convention ("api/Participant#index"). */
class ConsoleLogger {
  readonly #output: Pick<Console, Level>;
  #debugs = false;

  constructor(output: Pick<Console, Level> = console) {
    this.#output = output;
  }

  setDebugOutput(enabled: boolean): void {
    this.#debugs = enabled;
  }

  debug(...values: unknown[]): void {
    if (this.#debugs) this.#output.debug(...values);
  }

  info(...values: unknown[]): void {
    this.#output.info(...values);
  }

  warn(...values: unknown[]): void {
    this.#output.warn(...values);
  }

  error(...values: unknown[]): void {
    this.#output.error(...values);
  }
}

export const Logger = new ConsoleLogger();
