export { ParticipantName } from './ParticipantName';
export { ParticipantTile } from './ParticipantTile';
export { ReactionImage } from './ReactionImage';
export { type Reaction, Reactions } from './Reactions';
export { TilePicture } from './TilePicture';
