import { type ReactNode, useEffect, useState } from 'react';
import { timezoneReport } from './TimezoneReport';

const CHECK_MS = 5000;
const LONGEST_WAIT_MS = 2000;

interface TimezoneProviderProps {
  children: ReactNode;
  /** What stands in place of the client until the service knows the device's zone. */
  loading: ReactNode;
  report?: Pick<typeof timezoneReport, 'check'>;
}

/**
 * Keeps the service in step with the device's time zone. Only the first report is waited for, and not for long:
 * a traveller's meeting goes on while a later one is under way.
 */
export function TimezoneProvider({ children, loading, report = timezoneReport }: TimezoneProviderProps) {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const goOn = () => setReady(true);
    const limit = setTimeout(goOn, LONGEST_WAIT_MS);
    const timer = setInterval(() => void report.check(), CHECK_MS);
    void report.check().then(goOn);
    return () => {
      clearTimeout(limit);
      clearInterval(timer);
    };
  }, [report]);
  return isReady ? children : loading;
}
