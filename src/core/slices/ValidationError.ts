/** A record that is refused before it is sent. The message is a message id. */
export class ValidationError extends Error {
  override readonly name = 'ValidationError';
}
