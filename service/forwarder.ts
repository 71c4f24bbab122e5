import { findForwarder, installForwarder } from '../scripts/forwarder.mjs';
import { startJanus } from './areas/calls/signalling/forwarding/JanusProgram';

/*
 * A forwarding server alone, for a machine beside the service's: where one is outgrown, meetings are spread over several.
 * It has no encryption of its own towards the service: the two belong into one private network.
 */

const { HOST = '127.0.0.1', PORT = '8188', MEDIA_SERVER_SECRET: secret = '' } = process.env;
if (secret.length < 16) {
  console.error(
    'Set MEDIA_SERVER_SECRET, the same here and for the service: whoever knows it can listen to every meeting.',
  );
  process.exit(1);
}
installForwarder();
const program = findForwarder();
if (!program) {
  console.error('This machine has no Janus. On Debian or Ubuntu: sudo apt-get install janus');
  process.exit(1);
}
const listen = `ws_ip = "${HOST}" ws_port = ${Number(PORT)}`;
startJanus(program, () => process.exit(1), { listen, secret }).then(
  ({ stop }) => {
    for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const)
      process.on(signal, () => {
        stop();
        process.exit();
      });
    console.log(`The forwarding server runs. For the service: MEDIA_SERVERS=ws://${HOST}:${PORT}`);
  },
  (error) => {
    console.error(error.message);
    process.exit(1);
  },
);
