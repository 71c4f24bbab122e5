import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Phone } from '@/media';

const PATIENCE_MS = 5_000;

/** Whether the meeting's media can be reached. `isLate`: people should know that they can't. */
export function useConnection(): { isConnected: boolean; isLate: boolean } {
  const isConnected = useStore(Phone, Phone.isUserAgentConnected);
  const [isLate, setLate] = useState(false);
  // Only somebody who hasn't been connected yet waits; a connection lost later speaks through the buttons.
  const [wasConnected, setConnected] = useState(isConnected);
  if (isConnected && !wasConnected) setConnected(true);
  useEffect(() => {
    if (wasConnected) return;
    const timer = setTimeout(() => setLate(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [wasConnected]);
  return { isConnected, isLate: isLate && !wasConnected };
}
