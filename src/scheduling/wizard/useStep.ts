import { useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { Analytics } from '@/session/analytics';
import type { QuestionId } from './Step';

/** Counts the steps of the wizard as pages. */
export const showPage = (step: string) =>
  Analytics.pageview(
    `${location.pathname.replace('upcoming', 'create')}#schedule-${step.replaceAll('_', '-')}`,
  );

/** At which question people are. The browser's "back" leads to the one before, and loses nothing. */
export function useStep(): [QuestionId, (step: QuestionId) => void] {
  const { pathname, search, state } = useLocation();
  const navigate = useNavigate();
  // An entry of an earlier visit stands for a form that is gone.
  const [visit] = useState(() => String(Math.random()));
  const entry = state as { visit?: string; step?: QuestionId } | null;
  const step = (entry?.visit === visit && entry.step) || 'date';
  const goTo = (next: QuestionId) => {
    if (next === step) return;
    void navigate({ pathname, search }, { state: { visit, step: next } });
    showPage(next);
  };
  return [step, goTo];
}
