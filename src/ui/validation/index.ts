/** Screens take the rules from the kit; they stand in the core because the session needs them too. */
export * from '@/core/validation';
