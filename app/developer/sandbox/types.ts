import type { ComponentType } from "react";

/** What the plugins are told for one component, by their id. */
export type PluginOptions = Readonly<Record<string, { readonly enabled?: boolean }>>;

export interface ComponentRecord {
  readonly component: ComponentType;
  readonly plugins?: PluginOptions;
}

/** A control with its states: a group of the sandbox's menu. */
export interface SandboxEntry {
  readonly name: string;
  readonly components: Readonly<Record<string, ComponentType | ComponentRecord>>;
}
