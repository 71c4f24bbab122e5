/*
 * Defines the background resource with its list store, its requests and the actions that screens
 * call. Creating one decodes the file, draws it in two sizes, registers the background with the
 * server and then uploads both pictures to the addresses in the answer. The outcome reaches the
 * caller as a result and the stores as server actions.
 */
import { errorReporter, messageOf } from '@/core/errors';
import { type Failure, isRequestError, keepPage, type Outcome, refusalOf, settle } from '@/core/requests';
import { ResourceActions, ResourceApi, ResourceListStore, ResourceServerActions } from '@/core/resources';
import type { MessageId } from '@/locales';
import { encodePicture } from './encodePicture';

export interface VirtualBackground {
  readonly id: number;
  readonly name: string;
  /** Whose it is: one person's, or a company's and so all its people's. */
  readonly account_id: number | null;
  readonly organization_id: number | null;
  readonly image_url: string;
  readonly thumbnail_url: string;
}
/**
 * The owner is given as either an account or an organization, and that field goes to the server
 * along with the name.
 */
type NewBackground = { readonly name: string; readonly file: File | undefined } & (
  | { readonly account_id: number }
  | { readonly organization_id: number }
);

declare module '@/core/resources' {
  interface ListResources {
    VIRTUAL_BACKGROUND: VirtualBackground;
  }
}

/**
 * The server's answer to a creation. The two upload addresses are taken out before the background
 * is passed on, so they don't reach the store.
 */
type Created = VirtualBackground & { high_res_upload_url: string; low_res_upload_url: string };
type Sizes = readonly [high: Blob, low: Blob];

/**
 * Greatest heights in pixels. A picture of 1920 by 1080 becomes 1280 by 720 and 160 by 90; one of
 * 400 by 300 keeps its size as the high one and becomes 120 by 90 as the low one.
 */
const HIGH = 720;
const LOW = 90;
const UNSUPPORTED = 'virtual_backgrounds.unsupported_file' satisfies MessageId;

async function readSizes(file: File): Promise<Sizes> {
  const picture = await createImageBitmap(file);
  try {
    // Both are awaited inside the try, so the bitmap is closed only after the second drawing, and
    // also when one fails.
    return [await encodePicture(picture, HIGH), await encodePicture(picture, LOW)];
  } finally {
    picture.close();
  }
}

/**
 * A refusal that is already a text wins over the status. Only otherwise do 401 and 400 get a
 * message of their own, and what is left keeps the refusal as it came.
 */
const reasonFor = (error: unknown): Failure => {
  const refusal = refusalOf(error);
  if (typeof refusal === 'string') return refusal;
  if (isRequestError(error, 401)) return 'errors.unauthorized';
  return isRequestError(error, 400) ? 'errors.bad_request' : refusal;
};

/** Sends pictures straight to where they are kept, in the two sizes that are used. */
class VirtualBackgroundApi extends ResourceApi<'VIRTUAL_BACKGROUND'> {
  readonly #readSizes: typeof readSizes;

  constructor(
    actions: ResourceServerActions<'VIRTUAL_BACKGROUND'>,
    requests?: ConstructorParameters<typeof ResourceApi>[2],
    read = readSizes,
  ) {
    super('/virtual_backgrounds', actions, requests);
    this.#readSizes = read;
  }

  getAccountBackgrounds = () => this.index(undefined, { extraPath: '/get_account_backgrounds' });
  getOrganizationBackgrounds = (id: number) =>
    this.index(undefined, { extraPath: `/get_organization_backgrounds/${id}` });

  override async create(record: object): Promise<Outcome<VirtualBackground>> {
    // The file is split off because the server gets only the name and the owner as JSON.
    const { file, ...owned } = record as NewBackground;
    this.ServerActions.requestStarting('CREATE');
    // A file that can't be decoded or drawn, whatever its ending, ends here as undefined, before
    // anything is sent.
    const sizes = await this.#readSizes(file!).catch(() => undefined);
    if (!sizes) {
      this.ServerActions.createError(UNSUPPORTED);
      // This early return doesn't pass through settle, so it must end the request that was
      // announced above by itself.
      this.ServerActions.requestDone('CREATE');
      return { error: UNSUPPORTED };
    }
    return settle(() => keepPage(() => this.#send(owned, sizes)), {
      succeed: (background) => this.ServerActions.createSuccess(background),
      reason: reasonFor,
      fail: (reason, error) => {
        // A 422 is told to the user but not reported as an error; other failures are both.
        if (!isRequestError(error, 422)) errorReporter.sendError('/virtual_backgrounds#create', error);
        this.ServerActions.createError(messageOf(reason));
      },
      done: () => this.ServerActions.requestDone('CREATE'),
    });
  }

  async #send(owned: object, [high, low]: Sizes): Promise<VirtualBackground> {
    const { high_res_upload_url, low_res_upload_url, ...background } = await this.requests.postJSON<Created>(
      this.apiEndpoint,
      owned,
    );
    // encodePicture gives JPEG, also for a PNG file.
    const headers = { 'Content-Type': 'image/jpeg' };
    try {
      await Promise.all([
        this.requests.put(high_res_upload_url, high, { headers, jsonResp: false }),
        this.requests.put(low_res_upload_url, low, { headers, jsonResp: false }),
      ]);
    } catch (error) {
      // one without its pictures is no background
      void this.destroy(background.id);
      throw error;
    }
    return background;
  }
}

class Actions extends ResourceActions<'VIRTUAL_BACKGROUND'> {
  protected override readonly api: VirtualBackgroundApi;

  constructor(api: VirtualBackgroundApi) {
    super(api, 'VIRTUAL_BACKGROUND');
    // The field is declared again for its narrower type, and a field declared again can start out
    // undefined after super, so it is set here.
    this.api = api;
  }

  getAccountBackgrounds = () => this.api.getAccountBackgrounds();
  getOrganizationBackgrounds = (id: number) => this.api.getOrganizationBackgrounds(id);

  /**
   * Looks at the size and the name only: 'Beach.JPG' passes as 'jpg', while 'a.gif', an empty file
   * or none is refused. Whether the content is a picture shows when it is decoded.
   */
  override validateCreate({ file }: { readonly file?: File }): MessageId | undefined {
    const ending = file?.name.split('.').at(-1)?.toLowerCase() ?? '';
    return file?.size && ['png', 'jpg', 'jpeg'].includes(ending) ? undefined : UNSUPPORTED;
  }
}

export const VirtualBackgroundActions = new Actions(
  new VirtualBackgroundApi(new ResourceServerActions('VIRTUAL_BACKGROUND')),
);
/**
 * One list for all screens: a company's pictures and the viewer's own choices land in it alike, so
 * a reader may have to filter.
 */
export const VirtualBackgroundStore = new ResourceListStore('VIRTUAL_BACKGROUND');
