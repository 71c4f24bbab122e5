import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { defineArea } from '../../../ground/area';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { featureRules } from '../../people/features';
import { followAudience } from './audience';
import { servePieces } from './servePieces';
import { serveStreamPage } from './serveStreamPage';
import { streamFilms, targetsInUse } from './streams';
import { program, targetsOf } from './targets';

moreMeetingFields.add((service, meeting) => ({
  shared_streams: targetsOf(service, meeting).map(({ name, share_url }) => ({ target: name, share_url })),
  streaming_targets: targetsInUse(meeting),
}));

/** Meetings that people watch without a seat in them, some seconds behind. */
export default defineArea({
  start(service) {
    streamFilms(service);
    followAudience(service);
    // nobody sets up a network that can't be reached from here
    featureRules.of(service).add((features) => {
      if (!program) features.delete(FeatureType.YOUTUBE_STREAMING);
    });
    serveStreamPage(service);
    servePieces(service);
  },
});
