import type { ComponentType } from "react";
import { rememberFocus } from "./focus";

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

export type ShowPortal = <Props extends Partial<PopupProps<never>>>(
  component: ComponentType<Props>,
  ...given: Given<Props>
) => void;

export interface Popup {
  readonly id: number;
  readonly Component: ComponentType<object>;
  /** What a component draws in a place of its own has none of a pop-up's properties. */
  readonly props: object & Partial<PopupProps<unknown>>;
  readonly restoreFocus: () => void;
}

/** A place above the screens for something that its owner draws and takes away itself. */
export interface PortalPlace {
  readonly draw: (Component: ComponentType<object>, props: object) => void;
  readonly remove: () => void;
}

export interface PortalHost {
  readonly getPopups: () => readonly Popup[];
  readonly subscribe: (listener: () => void) => () => void;
  readonly showPortalAsync: ShowPortalAsync;
  readonly showPortal: ShowPortal;
  readonly openPlace: () => PortalPlace;
  /** Removes all pop-ups. Whoever waits for one hears that it was cancelled. */
  readonly clear: () => void;
}

/** Holds the pop-ups of one provider, in the order in which they were shown. */
export const createPortalHost = (): PortalHost => {
  const listeners = new Set<() => void>();
  let popups: readonly Popup[] = [];
  let shown = 0;

  const update = (next: readonly Popup[]): void => {
    popups = next;
    for (const listener of listeners) listener();
  };

  const show = (Component: ComponentType<object>, given: object): Promise<PortalResult<unknown>> =>
    new Promise((resolve) => {
      shown += 1;
      const id = shown;
      const end = (result: PortalResult<unknown>): void => {
        if (!popups.some((popup) => popup.id === id)) return;
        update(popups.filter((popup) => popup.id !== id));
        resolve(result);
      };
      const requestClose = (): void =>
        update(
          popups.map((popup) =>
            popup.id === id ? { ...popup, props: { ...popup.props, open: false } } : popup,
          ),
        );
      const props = {
        ...given,
        open: true,
        requestClose,
        cancel: () => end({ cancelled: true }),
        complete: (data: unknown) => end({ cancelled: false, data }),
      };
      update([...popups, { id, Component, props, restoreFocus: rememberFocus() }]);
    });

  // The signatures above pair each component with its properties and its result.
  const showPortalAsync = ((component: ComponentType<object>, props: object = {}) =>
    show(component, props)) as unknown as ShowPortalAsync;

  const openPlace = (): PortalPlace => {
    shown += 1;
    const id = shown;
    const restoreFocus = rememberFocus();
    return {
      draw: (Component, given) => {
        const popup = { id, Component, props: given, restoreFocus };
        const isThere = popups.some((other) => other.id === id);
        update(isThere ? popups.map((other) => (other.id === id ? popup : other)) : [...popups, popup]);
      },
      remove: () => update(popups.filter((popup) => popup.id !== id)),
    };
  };

  return {
    openPlace,
    getPopups: () => popups,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    showPortalAsync,
    showPortal: (component, ...given) => void showPortalAsync(component, ...given),
    clear: () => {
      for (const { props } of popups) props.cancel?.();
    },
  };
};
