/** The rules for what people enter. Each answers nothing when all is well, else message ids. */

export { isValidEmail, validateEmail, validateEmailBasic } from './email';
export { getReactionEmoji, hasOnlyEmojis, replaceEmoji } from './emoji';
export { linkAddress } from './linkAddress';
export { validateCompanyName, validateName, validateUsername } from './name';
export { sanitizePin, validatePasscode } from './passcode';
export { PASSWORD_RULES, validatePassword } from './password';
export { plainLine } from './plainLine';
export { validateSecurity } from './security';
export { validateWebsiteURL } from './websiteUrl';
