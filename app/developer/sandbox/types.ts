import type { ComponentType, FunctionComponent, ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** What the plugins are told for one component, by their id. */
export type PluginOptions = Readonly<Record<string, { readonly enabled?: boolean }>>;

interface ComponentRecord {
  readonly component: ComponentType;
  readonly plugins?: PluginOptions;
}

/** A control with its states: a group of the sandbox's menu. */
export interface SandboxEntry {
  readonly name: string;
  readonly components: Readonly<Record<string, ComponentType | ComponentRecord>>;
}

/** What is shown of an entry. */
export interface ActiveComponent extends ComponentRecord {
  /** The name of the entry. */
  readonly group: string;
  readonly name: string;
}

/** Covers the component, or lies beneath it where its level is below 0. Touches go through it. */
export interface Layer {
  readonly id: string;
  readonly component: ComponentType;
  readonly level?: number;
}

export interface ToolbarGroup {
  readonly id: string;
  readonly items: readonly {
    readonly id: string;
    /** Its style keeps it apart from the next one. */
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

/** Keeps something for as long as the sandbox is open, and hands it layers, tools and panels. */
export interface SandboxPlugin {
  readonly id: string;
  /** Takes the options of its own plugin. */
  readonly provider: FunctionComponent<{ readonly options?: never; readonly children: ReactNode }>;
  readonly options?: object;
}
