/*
 * Keeps which view the how-to-join panel shows, in one store shared by the page. Callers go
 * through `ConferenceDetailsActions`; each action is dispatched, its handler sets `view`, and
 * components that read the store through `get` follow.
 */
import { Dispatcher, dispatch, type Nothing, Store } from '@/core/dispatcher';

/**
 * Adds these action types to the dispatcher's own map by declaration merging. None carries data,
 * as the type alone names the view.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    CONFERENCE_DETAILS_MODAL_INSTRUCTIONS: Nothing;
    CONFERENCE_DETAILS_MODAL_NUMBERS: Nothing;
    CONFERENCE_DETAILS_MODAL_CONTROLS: Nothing;
    CONFERENCE_DETAILS_MODAL_AGENDA: Nothing;
  }
}

type DetailsView = 'INSTRUCTIONS' | 'NUMBERS' | 'CONTROLS' | 'AGENDA';

/** What the how-to-join panel shows: its caller may choose. */
class ConferenceDetailsViews extends Store<{ readonly view: DetailsView }> {
  constructor(dispatcher = Dispatcher) {
    super({ view: 'INSTRUCTIONS' }, dispatcher);
  }
  /**
   * Makes the handler for one view. It must stand above `handlers`: class fields are set in order,
   * and that one calls it at once.
   */
  readonly #show = (view: DetailsView) => (state: { view: DetailsView }) => {
    state.view = view;
  };
  protected override handlers = this.handle({
    CONFERENCE_DETAILS_MODAL_INSTRUCTIONS: this.#show('INSTRUCTIONS'),
    CONFERENCE_DETAILS_MODAL_NUMBERS: this.#show('NUMBERS'),
    CONFERENCE_DETAILS_MODAL_CONTROLS: this.#show('CONTROLS'),
    CONFERENCE_DETAILS_MODAL_AGENDA: this.#show('AGENDA'),
  });
  /**
   * An arrow function, so that it can be handed to `useStore` without its object and still find
   * `this`.
   */
  get = () => this.state.view;
}

export const ConferenceDetailsView = new ConferenceDetailsViews();

export const ConferenceDetailsActions = Object.freeze({
  viewInstructions: () => dispatch({ type: 'CONFERENCE_DETAILS_MODAL_INSTRUCTIONS' }),
  viewDialInNumbers: () => dispatch({ type: 'CONFERENCE_DETAILS_MODAL_NUMBERS' }),
  viewConferenceControls: () => dispatch({ type: 'CONFERENCE_DETAILS_MODAL_CONTROLS' }),
  viewAgenda: () => dispatch({ type: 'CONFERENCE_DETAILS_MODAL_AGENDA' }),
});
