import { getContextInfo } from "../core/context";
import { createListeners } from "../platform/listeners";
import { type History, type Location, NO_WAY_BACK, createHistory } from "./history";

/** For whom a screen waits out of sight. */
export interface Waiting {
  readonly personId: string;
  readonly name: string;
  /** What the screen is called. */
  readonly title: string;
}

interface Screen {
  readonly id: number;
  /** That of the application. While the screen waits, it stays where it was. */
  readonly history: History;
  readonly follow: (other: History) => void;
  /** Undefined for the screen on show. `door` stands for the screen in the application's history. Others can open it, too. */
  readonly waiting?: (Waiting & { readonly door: Location }) | undefined;
}

interface Screens {
  readonly getAll: () => readonly Screen[];
  readonly subscribe: (listener: () => void) => () => void;
  /** Has the screen on show wait for somebody. A new one takes its place, at the same path unless `start` names another. */
  readonly setAside: (waiting: Waiting, start?: string) => void;
  /** Puts a screen that waits on show again, with the way that led to it. */
  readonly bringBack: (screen: Screen) => void;
}

/**
 * For a form that stays where it is once it is saved: if its person was signed out meanwhile, nothing else ends the wait of
 * their screen. On the screen on show it changes nothing.
 */
export const endWaiting = (history: History): void => history.resume(history.way);

let made = 0;

const createScreen = (main: History): Screen => {
  let followed = main;
  made += 1;
  return {
    id: made,
    // The same object all the time: another one would have the screen drawn anew, without the rights of its person.
    history: new Proxy(main, { get: (_main, name: keyof History) => followed[name] }),
    follow: (other) => void (followed = other),
  };
};

/** Holds the screen on show, and those on which somebody has left something unsaved. */
export const createScreens = (main: History): Screens => {
  const changes = createListeners<void>();
  let onShow = createScreen(main);
  let screens: readonly Screen[] = [onShow];
  const update = (next: readonly Screen[]): void => {
    screens = next;
    changes.tell();
  };
  return {
    getAll: () => screens,
    subscribe: changes.add,
    setAside(waiting, start = main.location.pathname + main.location.search) {
      const left = onShow;
      const place = createHistory(NO_WAY_BACK);
      place.resume(main.way);
      left.follow(place);
      // People who have followed each other here all find their own screen behind the same door.
      const isDoor = screens.some((screen) => screen.waiting?.door === main.location);
      // The steps before it may hold what their person has entered.
      if (!isDoor) main.goUp(start);
      const door = main.location;
      const aside = { ...left, waiting: { ...waiting, door } };
      // A form that was still being saved leads on once that is done. Then nobody needs it any more.
      place.listen(({ pathname, search, state }) => {
        if (main.location === door && getContextInfo().personId === null)
          main.replace(pathname + search, state);
        update(screens.filter((screen) => screen !== aside));
      });
      onShow = createScreen(main);
      update([...screens.map((screen) => (screen === left ? aside : screen)), onShow]);
    },
    bringBack(returning) {
      // It may have been saved while its person was asked about the screen on show.
      if (!screens.includes(returning)) return;
      const others = screens.filter((screen) => screen !== onShow);
      const { way } = returning.history;
      returning.follow(main);
      main.resume(way);
      onShow = { ...returning, waiting: undefined };
      update(others.map((screen) => (screen === returning ? onShow : screen)));
    },
  };
};
