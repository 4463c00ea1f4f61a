import { useSandbox } from "../core/Sandbox";
import type { PluginOptions } from "../types";

const NONE: PluginOptions[string] = {};

/** What the component that is shown says to a plugin. */
export const usePluginOptions = (id: string): PluginOptions[string] =>
  useSandbox().activeComponent?.plugins?.[id] ?? NONE;
