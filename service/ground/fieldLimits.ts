import { z } from 'zod';

/**
 * What people read at a field that has a limit and no text of its own: their form may have let them go beyond it. All
 * else that schemas refuse is a program's fault, and stays in zod's words.
 */
function sayLimit(issue: z.core.$ZodRawIssue): string | undefined {
  if (issue.code === 'too_big' && issue.inclusive) {
    if (issue.origin === 'string') return `Use up to ${issue.maximum} characters.`;
    if (issue.origin === 'number') return `Enter ${issue.maximum} or less.`;
  }
  if (issue.code === 'too_small' && issue.inclusive) {
    if (issue.origin === 'string' && issue.minimum === 1) return 'Please fill in this field.';
    if (issue.origin === 'number') return `Enter ${issue.minimum} or more.`;
  }
  return undefined;
}
z.config({ customError: sayLimit });
