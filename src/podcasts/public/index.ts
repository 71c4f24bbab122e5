export { BrowsePage } from './BrowsePage';
export { PublicEpisodePage } from './PublicEpisodePage';
export { PublicShowPage } from './PublicShowPage';
export { UserProfilePage } from './UserProfilePage';
