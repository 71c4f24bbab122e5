export { JoinFlowController } from './JoinFlowController';
