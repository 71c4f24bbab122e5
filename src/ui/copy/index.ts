export { CopiedNote } from './CopiedNote';
export { useCopy } from './useCopy';
