export { LoginRoutes } from './LoginRoutes';
