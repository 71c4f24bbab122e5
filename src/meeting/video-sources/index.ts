export { chooseVideoSources } from './chooseVideoSources';
export { followVideoSources } from './VideoSourcesChannel';
