import type { ActiveComponent, ComponentPanel, Layer, ToolbarGroup } from "../types";
import type { Control } from "./controls";

export interface SandboxState {
  readonly activeComponent?: ActiveComponent;
  readonly layers: readonly Layer[];
  readonly toolbarGroups: readonly ToolbarGroup[];
  readonly componentPanels: readonly ComponentPanel[];
  /** The id of the chosen panel. Without one, the first panel is shown. */
  readonly activePanel?: string;
  /** The controls that the component has declared, with their first values. */
  readonly declarations: readonly Control[];
  /** The values that somebody has changed, by the ids of their controls. */
  readonly edits: ReadonlyMap<number, unknown>;
}

export const EMPTY: SandboxState = {
  layers: [],
  toolbarGroups: [],
  componentPanels: [],
  declarations: [],
  edits: new Map(),
};

const put = <Item extends { readonly id: string | number }>(
  items: readonly Item[],
  item: Item,
): readonly Item[] =>
  items.some(({ id }) => id === item.id)
    ? items.map((other) => (other.id === item.id ? item : other))
    : [...items, item];

export const checkIsSame = (one: ActiveComponent | undefined, other: ActiveComponent): boolean =>
  one?.group === other.group && one.name === other.name;

export const createActions = (change: (update: (state: SandboxState) => SandboxState) => void) => ({
  /**
   * Also removes everything that was registered for the last component, in the same step. An effect that did this would
   * come after those in which the plugins register again.
   */
  setActiveComponent: (activeComponent: ActiveComponent): void =>
    change((state) =>
      checkIsSame(state.activeComponent, activeComponent) ? state : { ...EMPTY, activeComponent },
    ),
  setActivePanel: (activePanel: string): void => change((state) => ({ ...state, activePanel })),
  registerLayer: (layer: Layer): void => change((state) => ({ ...state, layers: put(state.layers, layer) })),
  registerToolbarGroup: (group: ToolbarGroup): void =>
    change((state) => ({ ...state, toolbarGroups: put(state.toolbarGroups, group) })),
  registerComponentPanel: (panel: ComponentPanel): void =>
    change((state) => ({ ...state, componentPanels: put(state.componentPanels, panel) })),
  /** Declarations stay when the component fails, so that people can change the value that makes it fail. */
  declareControl: (control: Control): void =>
    change((state) => ({
      ...state,
      declarations: put(state.declarations, control).toSorted((one, other) => one.id - other.id),
    })),
  updateControlValue: (id: number, value: unknown): void =>
    change((state) => ({ ...state, edits: new Map(state.edits).set(id, value) })),
});

export type SandboxActions = ReturnType<typeof createActions>;

export const getValue = ({ edits }: SandboxState, { id, value }: Control): unknown =>
  edits.has(id) ? edits.get(id) : value;

export const getControls = (state: SandboxState): readonly Control[] =>
  state.declarations.map((control) => ({ ...control, value: getValue(state, control) }));
