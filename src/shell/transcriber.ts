/** The page in which the service listens to a meeting, to write down what is said. Its code is no part of the client. */
void import('@/media/transcriber').then(({ attend }) => Object.assign(globalThis, { attend }));
