import type { ComponentType, FunctionComponent, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** Options of a component for the plugins, by the plugin's id. */
export type PluginOptions = Readonly<Record<string, { readonly enabled?: boolean }>>;

interface ComponentRecord {
  readonly component: ComponentType;
  readonly plugins?: PluginOptions;
}

/** A control with its states. It makes a group in the sandbox's menu. */
export interface SandboxEntry {
  readonly name: string;
  readonly components: Readonly<Record<string, ComponentType | ComponentRecord>>;
}

/** The component that is shown. */
export interface ActiveComponent extends ComponentRecord {
  /** The name of the entry. */
  readonly group: string;
  readonly name: string;
}

/** Something drawn over the component, or beneath it if `level` is below 0. Touches go through it. */
export interface Layer {
  readonly id: string;
  readonly component: ComponentType;
  readonly level?: number;
}

export interface ToolbarGroup {
  readonly id: string;
  readonly items: readonly {
    readonly id: string;
    /** The given style keeps tools apart. */
    readonly component: ComponentType<{ readonly style?: StyleProp<ViewStyle> }>;
  }[];
}

/** A tab beside the component. */
export interface ComponentPanel {
  readonly id: string;
  readonly title: string;
  readonly component: ComponentType;
  readonly activeTabColor?: string;
}

/**
 * An extension of the sandbox. Its provider keeps state while the sandbox is open, and registers layers, tools and
 * panels.
 */
export interface SandboxPlugin {
  readonly id: string;
  /** Gets the plugin's own `options`. */
  readonly provider: FunctionComponent<{ readonly options?: never; readonly children: ReactNode }>;
  readonly options?: object;
}
