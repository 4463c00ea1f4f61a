import {
  createContext,
  Fragment,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useState,
  useSyncExternalStore,
} from "react";
import { useSelector } from "react-redux";
import { usePromisePortal, useTranslationListener } from "../../components";
import { mayDiscardOf } from "../../components/discardOfOther";
import { leavePopups } from "../../components/portal/leavePopups";
import { OwnedBy } from "../../components/portal/Portal";
import { Resting } from "../../components/Resting";
import SnackbarManager, {
  type ShownSnackbar,
  shownSnackbar,
} from "../../components/snackbar/SnackbarManager";
import { HeldModules } from "../../components/StoreModules";
import { isDeepEqual } from "../../core/records/isDeepEqual";
import { t } from "../../core/translator";
import { restart } from "../../platform/restart";
import {
  AtLocation,
  createScreens,
  createUnsaved,
  type Location,
  type Waiting,
  useHistory,
  useLocation,
  WithHistory,
} from "../../router";
import { selectAuthedPersonId } from "../../state/auth/personAuth";

/** Has the screen around a component wait out of sight for somebody who was signed out. */
export const SetAsideContext = createContext<ReturnType<typeof createScreens>["setAside"]>(() => {});

/** Some pages get what they are about from the state. */
const isSamePage = (one: Location, other: Location): boolean =>
  one.pathname === other.pathname && one.search === other.search && isDeepEqual(one.state, other.state);

interface WaitingProps extends Waiting {
  readonly bringBack: () => void;
  /** Whether its person is told of it now. */
  readonly isOffered: boolean;
}

/** Does what the effects of a screen can't do while it is out of sight, and tells its person of it. */
const WaitingScreen = ({ personId, name, title, bringBack, isOffered }: WaitingProps) => {
  useTranslationListener();
  const history = useHistory();
  const { keepAway } = usePromisePortal();
  const message = t("Not saved yet: %{title}", { title });

  // Layout effects, since those of the screen have just ended.
  useLayoutEffect(() => keepAway(personId), [keepAway, personId]);
  useLayoutEffect(() => createUnsaved().hold((isOver) => mayDiscardOf(name, isOver)), [name]);
  useLayoutEffect(() => restart.askBefore(), []);

  const open = useEffectEvent(() => leavePopups(history.unsaved, bringBack));
  useEffect(() => {
    if (!isOffered) return undefined;
    let own: ShownSnackbar | null = null;
    const tell = () => {
      // Others come first, such as why a request has failed.
      if (shownSnackbar.get()) return;
      SnackbarManager.show(message, {
        duration: SnackbarManager.LONG,
        action: { text: t("Continue"), onPress: () => open() },
        onSeen: stop,
      });
      own = shownSnackbar.get();
    };
    const stop = shownSnackbar.subscribe(tell);
    tell();
    return () => {
      stop();
      if (own && own === shownSnackbar.get()) SnackbarManager.hide();
    };
  }, [message, isOffered]);
  return <HeldModules />;
};

/**
 * Draws the present screen. Those on which somebody has left something unsaved wait out of sight, until that person is back
 * and opens the same path again. To others it is as if they weren't there.
 */
export const Screens = ({ children }: { readonly children: ReactNode }) => {
  const history = useHistory();
  const location = useLocation();
  const personId = useSelector(selectAuthedPersonId);
  const [screens] = useState(() => createScreens(history));
  const all = useSyncExternalStore(screens.subscribe, screens.getAll);
  const returning = all.find(
    ({ waiting, history: { location: place } }) =>
      waiting && waiting.personId === personId && (location === waiting.door || isSamePage(place, location)),
  );
  // Its way is back before anybody sees it.
  useLayoutEffect(() => {
    if (returning) screens.bringBack(returning);
  }, [screens, returning]);
  return (
    <SetAsideContext value={screens.setAside}>
      {all.map((screen) => (
        <Fragment key={screen.id}>
          {screen.waiting && (
            <WaitingScreen
              {...screen.waiting}
              bringBack={() => screens.bringBack(screen)}
              isOffered={screen.waiting.personId === personId && !returning}
            />
          )}
          {(screen.waiting || !returning) && (
            <WithHistory value={screen.history}>
              <AtLocation value={screen.history.location}>
                {/* Parts of it are still drawn anew when something around it changes. They read nothing for others. */}
                <OwnedBy owner={screen.waiting}>
                  <Resting isOpen={!screen.waiting}>{children}</Resting>
                </OwnedBy>
              </AtLocation>
            </WithHistory>
          )}
        </Fragment>
      ))}
    </SetAsideContext>
  );
};
