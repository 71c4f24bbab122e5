/*
 * Loads the picture of one page and lays the drawing layer over it once its size is known. Its
 * state moves from loading to either loaded or failed, and the retry button leads from failed back
 * to loading.
 */
import { useState } from 'react';
import { RequestHelper } from '@/core/requests';
import { AnnotationLayer } from '@/meeting/whiteboard';
import { Button } from '@/ui/button/Button';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';

/**
 * Handed to the loading text as its delay, in milliseconds.
 */
const QUICK_MS = 400;

type Props = {
  url: string;
  /** The page behind it is fetched already, so that it is there at once. */
  next?: string | undefined;
  imageKey: string;
  currentPage: number;
  canContribute: boolean;
};

/** One page, and what is drawn on it. */
export function PresentImage({ url, next, imageKey, currentPage, canContribute }: Props) {
  const say = useMessage();
  // Undefined until the picture has loaded. Until then the image stays hidden and there is no
  // drawing layer, which needs these measures.
  const [size, setSize] = useState<{ width: number; height: number }>();
  const [tries, setTries] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  const page = RequestHelper.getFullUrl(url);
  return (
    <div className="document__page">
      {!hasFailed && (
        <img
          key={tries}
          className="document__image"
          src={page}
          alt={say('presenting.page', { page: currentPage })}
          crossOrigin="anonymous"
          hidden={!size}
          onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
            // These are the picture's own pixels, not the size at which it is laid out.
            setSize({ width, height });
            // Waits for the current page, so that the two don't compete for the line. The last
            // page has no next one.
            if (next) new Image().src = RequestHelper.getFullUrl(next);
          }}
          onError={() => setFailed(true)}
        />
      )}
      {hasFailed && (
        <div className="document__failed">
          <p>
            <Text id="presenting.page_failed" values={{ page: currentPage }} />
          </p>
          <Button
            look="tertiary"
            onClick={() => {
              // The count is the image's key: a new number makes a new element, which requests the
              // same address again.
              setTries(tries + 1);
              setFailed(false);
            }}
          >
            <Text id="buttons.retry" />
          </Button>
        </div>
      )}
      {!size && !hasFailed && (
        <Loading
          centered
          delay={QUICK_MS}
          text={<Text id="presenting.image.loading" values={{ page: currentPage }} />}
        />
      )}
      {size && <AnnotationLayer id={imageKey} page={page} canContribute={canContribute} {...size} />}
    </div>
  );
}
