export { Command, type CommandDefinition, type CommandLook } from './Command';
export { toggleAudio } from './toggleAudio';
export { toggleVideo } from './toggleVideo';
export { useCommand } from './useCommand';
