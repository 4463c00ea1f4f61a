import { type ComponentType, type ReactNode, createElement, isValidElement } from "react";
import { subscribe } from "../../core/context";
import { clock } from "../../platform/clock";
import { createListeners } from "../../platform/listeners";
import { createUnsaved, type Unsaved } from "../../router";
import { rememberFocus } from "../focus";
import { followsAtOnce } from "../useSingleTap";
import { type Opened, atSignOut, getPresent, isUntouched } from "./atSignOut";

/** How a pop-up ended. `data` is what it gave to `complete`. */
export type PortalResult<Data = void> =
  | { readonly cancelled: true; readonly data?: undefined }
  | { readonly cancelled: false; readonly data: Data };

/** What every pop-up gets beside the properties of its caller. */
export interface PopupProps<Data = void> {
  /** Turns false when the pop-up is asked to close; it then moves out and calls `cancel` or `complete`. */
  readonly open: boolean;
  readonly requestClose: () => void;
  readonly cancel: () => void;
  readonly complete: (data: Data) => void;
}

type DataOf<Props> = Props extends { readonly complete: (data: infer Data) => void } ? Data : void;
type OwnProps<Props> = Omit<Props, keyof PopupProps>;
/** Properties can be left out where none is required. */
type Given<Props> =
  Partial<OwnProps<Props>> extends OwnProps<Props> ? [props?: OwnProps<Props>] : [props: OwnProps<Props>];

export type ShowPortalAsync = <Props extends Partial<PopupProps<never>>>(
  component: ComponentType<Props>,
  ...given: Given<Props>
) => Promise<PortalResult<DataOf<Props>>>;

type ShowPortal = <Props extends Partial<PopupProps<never>>>(
  component: ComponentType<Props>,
  ...given: Given<Props>
) => void;

/** A pop-up, or another element above the screens. */
export interface Entry extends Opened {
  readonly id: number;
  readonly openedAt: number;
  readonly element: ReactNode;
  readonly restoreFocus: () => void;
  readonly unsaved: Unsaved;
  /**
   * Tells that something has been begun there, also where it has pages or pop-ups of its own. Call the returned function
   * once that is saved or gone.
   */
  readonly begin: () => () => void;
  readonly setForAll: (isForAll: boolean) => void;
  /** What it draws stands right above the screens, until a dialog surrounds it. */
  readonly isAbove: boolean;
  /** It was asked to close, and moves out. */
  readonly isLeaving?: boolean;
  /** Cancels a pop-up. Missing for an element that a component has raised, which ends with that component. */
  readonly cancel?: () => void;
}

export interface Raised {
  /**
   * Draws the element anew, above and below the same ones as before. It is hidden while the pop-up in which it was
   * raised waits for its person.
   */
  readonly draw: (element: ReactNode, isWaiting: boolean) => void;
  readonly remove: () => void;
}

export interface PortalHost {
  readonly getEntries: () => readonly Entry[];
  readonly subscribe: (listener: () => void) => () => void;
  readonly showPortalAsync: ShowPortalAsync;
  readonly showPortal: ShowPortal;
  /** Removes all pop-ups. Whoever waits for one hears that it was cancelled. */
  readonly clear: () => void;
  /** Removes those in which nothing has been begun. */
  readonly closeUntouched: () => void;
  /**
   * For a screen that waits for somebody: their pop-ups stay out of sight with it, also when they are back. Call the
   * returned function once the screen is there again, or gone.
   */
  readonly keepAway: (personId: string) => () => void;
  /** Puts an element above all that is there. */
  readonly raise: (element: ReactNode) => Raised;
}

/**
 * Holds what stands above the screens of one provider, the highest last. `beginAround` tells the pop-ups in which that
 * provider stands itself.
 */
export const createPortalHost = (beginAround = () => () => {}): PortalHost => {
  const changes = createListeners<void>();
  let entries: readonly Entry[] = [];
  let count = 0;
  let stopFollowing: (() => void) | undefined;

  const closeEach = (closing: readonly Entry[]): void => closing.forEach(({ cancel }) => cancel?.());

  const followPerson = (): void => {
    closeEach(entries.filter((entry) => atSignOut(entry, entries) === "closes"));
    const follow = (entry: Entry): Entry => {
      const isWaiting = atSignOut(entry, entries) === "waits";
      // An element that a component has raised is hidden with that component.
      if (!entry.cancel || isWaiting === entry.isWaiting) return entry;
      // The tap with which somebody signs in may ask for this very pop-up, and must not open a second one.
      return { ...entry, isWaiting, openedAt: clock.now() };
    };
    const followed = entries.map(follow);
    if (followed.some((entry, index) => entry !== entries[index])) update(followed);
  };

  const update = (next: readonly Entry[]): void => {
    entries = next;
    if (next.length > 0) stopFollowing ??= subscribe(followPerson);
    else {
      stopFollowing?.();
      stopFollowing = undefined;
    }
    changes.tell();
  };

  const add = (element: ReactNode, cancel?: () => void) => {
    count += 1;
    const id = count;
    const change = (changes: Partial<Entry>) =>
      update(entries.map((entry) => (entry.id === id ? { ...entry, ...changes } : entry)));
    const owner = getPresent();
    let begun = 0;
    const entry: Entry = {
      id,
      openedAt: clock.now(),
      element,
      restoreFocus: rememberFocus(entries.at(-1)?.restoreFocus),
      unsaved: createUnsaved(),
      begin: () => {
        begun += 1;
        const endAround = beginAround();
        return () => {
          begun -= 1;
          endAround();
        };
      },
      hasBegun: () => begun > 0,
      owner,
      openerId: owner?.personId,
      setForAll: (isForAll) => change({ owner: isForAll ? undefined : owner }),
      isWaiting: false,
      isAbove: true,
      cancel,
    };
    update([...entries, entry]);
    return {
      isThere: () => entries.some((other) => other.id === id),
      draw: (next: ReactNode, isWaiting: boolean) => change({ element: next, isWaiting }),
      /** A pop-up that moves out is everybody's, so that a sign-out does not take away what was chosen in it. */
      leave: (next: ReactNode) => change({ element: next, owner: undefined, isLeaving: true }),
      remove: () => update(entries.filter((other) => other.id !== id)),
    };
  };

  /** While the code of a pop-up is on its way people tap again. They want it once. */
  const isThereAlready = (Component: ComponentType<object>, given: object): boolean => {
    const { element, openedAt = 0, isLeaving, isWaiting } = entries.at(-1) ?? {};
    if (
      isLeaving ||
      isWaiting ||
      !isValidElement<Record<string, unknown>>(element) ||
      element.type !== Component
    )
      return false;
    // Each tap brings functions and signals of its own.
    const isSame = ([name, value]: [string, unknown]) =>
      typeof value === "function" || value instanceof AbortSignal || value === element.props[name];
    return followsAtOnce(openedAt) && Object.entries(given).every(isSame);
  };

  const show = (Component: ComponentType<object>, given: object): Promise<PortalResult<unknown>> =>
    new Promise((resolve) => {
      if (isThereAlready(Component, given)) return resolve({ cancelled: true });
      const end = (result: PortalResult<unknown>): void => {
        if (!popup.isThere()) return;
        popup.remove();
        resolve(result);
        // Those below have no answer to wait for any more.
        if (result.cancelled) followPerson();
      };
      const cancel = (): void => end({ cancelled: true });
      const draw = (open: boolean) => {
        const own: PopupProps<unknown> = {
          open,
          requestClose: () => popup.leave(draw(false)),
          cancel,
          complete: (data) => end({ cancelled: false, data }),
        };
        return createElement(Component, { ...given, ...own });
      };
      const popup = add(draw(true), cancel);
    });

  // The signatures above pair each component with its properties and its result.
  const showPortalAsync = ((component: ComponentType<object>, props: object = {}) =>
    show(component, props)) as unknown as ShowPortalAsync;

  return {
    getEntries: () => entries,
    subscribe: changes.add,
    showPortalAsync,
    showPortal: (component, ...given) => void showPortalAsync(component, ...given),
    clear: () => closeEach(entries),
    closeUntouched: () =>
      closeEach(entries.filter((entry) => !entry.isWaiting && isUntouched(entry, entries))),
    keepAway(personId) {
      const isKept = (entry: Entry) => entry.isWaiting && !entry.isAway && entry.openerId === personId;
      const kept = entries.filter(isKept).map(({ id }) => id);
      const mark = (isAway: boolean) =>
        update(entries.map((entry) => (kept.includes(entry.id) ? { ...entry, isAway } : entry)));
      mark(true);
      return () => {
        mark(false);
        followPerson();
      };
    },
    raise: (element) => add(element),
  };
};
