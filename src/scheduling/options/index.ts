export { AdditionalSecurityOption } from './AdditionalSecurityOption';
export { AirFacts } from './AirFacts';
export { AutoRecordOptions } from './AutoRecordOptions';
export { OneTimeAccessCodeOption } from './OneTimeAccessCodeOption';
export { mayStreamByItself } from './streamsByItself';
