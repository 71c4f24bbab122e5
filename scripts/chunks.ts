import type { Plugin } from 'vite';

const ENTRY = /(\.html|\/src\/shell\/(main|phone|system)\.tsx)$/;

/**
 * Few files on the way to the first screen: all that the client starts with is one, the sign-in form with its
 * parts another. Everything else stays where the bundler puts it.
 */
export function chunks(): Plugin {
  const groups = [
    { name: 'client', tags: ['$initial' as const], test: (id: string) => !ENTRY.test(id) },
    { name: 'sign-in', test: /\/src\/shell\/login\/index\.ts$/ },
  ];
  return {
    name: 'chunks',
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
  };
}
