export * from './Presentations';
