import { BackgroundPipeline, type CompositeFrame } from './BackgroundPipeline';
import { EdgeRefiner } from './EdgeRefiner';
import type { Picture } from './messages';
import { RoomBlur } from './RoomBlur';

/** Draws without a graphics processor. Its memory is used again for each frame: new memory costs more than the work. */
export class Canvas2DBackgroundPipeline extends BackgroundPipeline {
  #size = '';
  #refiner = new EdgeRefiner(1, 1);
  #blur = new RoomBlur(2, 2);
  #room: Picture | undefined;

  composite({ picture, mask, newMask, small }: CompositeFrame): Picture {
    const { width, height } = picture;
    const size = [width, height, small.width, small.height].join();
    if (size !== this.#size) {
      this.#size = size;
      this.#refiner = new EdgeRefiner(small.width, small.height);
      this.#blur = new RoomBlur(small.width, small.height);
      this.#room = undefined;
    }
    let background: Picture | undefined = this.fit(width, height);
    if (!background) {
      const room = this.#room ?? { width, height, data: new Uint8ClampedArray(width * height * 4) };
      // nobody sees whether a blur is one frame old
      if (newMask || !this.#room) this.#blur.blur(small, mask, room);
      this.#room = background = room;
    }
    this.#refiner.lay(background, picture, mask, small.data);
    return picture;
  }
}
