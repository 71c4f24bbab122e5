/*
 * Builds the menu in which the viewer picks how the room is laid out. The first section chooses
 * the view, and the sections after it depend on the view in use: stage view while a presentation
 * is watched, self view, pair view and page size in the gallery. Nothing is kept here: what is
 * ticked comes from props and stores, and a choice goes out through actions and returns the same
 * way.
 */
import { InCallViewType } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { Platform } from '@/core/platform';
import { InCallViewActions, InCallViewStore, ParticipantActions, ParticipantSection } from '@/meeting/state';
import { Menu, MenuItem, MenuLine, MenuSection } from '@/ui/menu';
import { Text, useMessage } from '@/ui/text';

type Props = {
  /** The way in which the viewer sees the room now. */
  view: InCallViewType;
  /**
   * The stage view entry needs both this and isViewingPresentation to appear.
   */
  autoStageView: boolean;
  /**
   * Decides only whether that entry is ticked, not whether it is there.
   */
  applyStageView: boolean;
  isViewingPresentation: boolean;
};

/**
 * These values serve as the ids of the menu entries too. onChoose casts the chosen id straight
 * back to InCallViewType, so an entry with another id would send a wrong view to the action.
 */
const { GALLERY, TILES_LEFT, TILES_BOTTOM } = InCallViewType;
/** Three by three, four by four, five by five. */
const PAGE_SIZES = [9, 16, 25];

/** The arrangements to choose from, and what belongs to the one in use. */
export function LayoutPopover({ view, autoStageView, applyStageView, isViewingPresentation }: Props) {
  const say = useMessage();
  const canHaveGallery = useStore(InCallViewStore, InCallViewStore.isGalleryViewToggleable);
  // This is the view the store holds as active, while the prop tells what is really seen. With
  // view GALLERY and TILES_LEFT here, the gallery becomes the only entry, even if canHaveGallery
  // is false. With GALLERY in both, the two tile entries are offered as well.
  const chosen = useStore(InCallViewStore, InCallViewStore.getActiveViewType);
  // whoever shares their screen has nothing large beside which the others could stand
  const isGalleryAlone = view === GALLERY && chosen !== GALLERY;
  return (
    <Menu aria-label={say('button_bar.gallery_mode_tooltip')}>
      <MenuSection
        aria-label={say('button_bar.gallery_mode_tooltip')}
        chosen={[view]}
        onChoose={([chosen]) => InCallViewActions.changeInCallView(chosen as InCallViewType)}
      >
        {(canHaveGallery || isGalleryAlone) && (
          <MenuItem id={GALLERY} textValue={say('button_bar.gallery')}>
            <Text id="button_bar.gallery" />
          </MenuItem>
        )}
        {!isGalleryAlone && (
          <MenuItem id={TILES_LEFT} textValue={say('button_bar.left_sidebar')}>
            <Text id="button_bar.left_sidebar" />
          </MenuItem>
        )}
        {!isGalleryAlone && (
          <MenuItem id={TILES_BOTTOM} textValue={say('button_bar.bottom_bar')}>
            <Text id="button_bar.bottom_bar" />
          </MenuItem>
        )}
      </MenuSection>
      {autoStageView && isViewingPresentation && (
        <>
          <MenuLine />
          <MenuSection
            aria-label={say('button_bar.stage_view')}
            choose="multiple"
            chosen={applyStageView ? ['stage'] : []}
            onChoose={() => FeatureActions.toggle('FEATURE_FLAG_STAGE_VIEW', true)}
          >
            <MenuItem
              id="stage"
              closeOnSelect={false}
              note={<Text id="button_bar.stage_view_tooltip" />}
              textValue={say('button_bar.stage_view')}
            >
              <Text id="button_bar.stage_view" />
            </MenuItem>
          </MenuSection>
        </>
      )}
      {view === GALLERY && (
        <>
          <MenuLine />
          <GalleryChoices />
          {!Platform.isMobileOrTablet() && (
            <>
              <MenuLine />
              <PageSizes />
            </>
          )}
        </>
      )}
    </Menu>
  );
}

/**
 * Menu ids are strings and sizes are numbers, so they are converted on both ways: 16 is ticked as
 * "16", and choosing "25" sets 25. A size outside PAGE_SIZES would leave no entry ticked.
 */
function PageSizes() {
  const say = useMessage();
  const size = useStore(ParticipantSection, ParticipantSection.getGallerySize);
  return (
    <MenuSection
      title={<Text id="settings.grid_size" />}
      aria-label={say('aria-label.gallery-mode-popover.gallery-size-slider')}
      chosen={[String(size)]}
      onChoose={([chosen]) => ParticipantActions.setGallerySize(Number(chosen))}
    >
      {PAGE_SIZES.map((one) => (
        <MenuItem key={one} id={String(one)} closeOnSelect={false} textValue={String(one)}>
          {one}
        </MenuItem>
      ))}
    </MenuSection>
  );
}

/**
 * Two independent switches shown as one multiple choice. The menu reports the whole new selection,
 * but the actions can only toggle, so each switch is compared with its present state first.
 */
function GalleryChoices() {
  const say = useMessage();
  const [hidesSelf, isP2PView] = useStore(InCallViewStore, () => [
    InCallViewStore.isSelfViewHidden(),
    InCallViewStore.isP2PViewEnabled(),
  ]);
  // The store knows whether the self view is hidden, the entry says that it is shown, hence the
  // negation. With nothing hidden and pair view on, this gives "self" and "pair"; with the self
  // view hidden and pair view off, it is empty.
  const chosen = [!hidesSelf && 'self', isP2PView && 'pair'].filter((one) => one !== false);
  return (
    <MenuSection
      aria-label={say('button_bar.gallery')}
      choose="multiple"
      chosen={chosen}
      onChoose={(next) => {
        // Equal means changed here, because the two sides have opposite senses: if the self view
        // is hidden and "self" is now among the chosen, both are true and it is toggled.
        if (next.includes('self') === hidesSelf) InCallViewActions.toggleSelfView();
        // Here both sides have the same sense, so a difference is the change. Ticking "pair" while
        // only "self" was chosen toggles this one and leaves the self view alone.
        if (next.includes('pair') !== isP2PView) InCallViewActions.toggleP2PView();
      }}
    >
      <MenuItem id="self" closeOnSelect={false} textValue={say('settings.show_self_view')}>
        <Text id="settings.show_self_view" />
      </MenuItem>
      <MenuItem
        id="pair"
        closeOnSelect={false}
        note={<Text id="settings.use_p2p_view_tooltip" />}
        textValue={say('settings.use_p2p_view')}
      >
        <Text id="settings.use_p2p_view" />
      </MenuItem>
    </MenuSection>
  );
}
