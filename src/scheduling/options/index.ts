export { AdditionalSecurityOption } from './AdditionalSecurityOption';
export { AutoRecordOptions } from './AutoRecordOptions';
export { OneTimeAccessCodeOption } from './OneTimeAccessCodeOption';
