export { PublicEpisodePage, PublicShowPage, UserProfilePage } from './publicPages';
