/*
 * Filters the entries of the menu by a query and turns their components into a flat list of named
 * records.
 */
import type { ActiveComponent, SandboxEntry } from "../types";

interface MenuGroup {
  readonly title: string;
  readonly subItems: readonly ActiveComponent[];
}

/** Finds entries by name, each with the components that match themselves. An empty query finds all. */
export const findEntries = (entries: readonly SandboxEntry[], query: string): readonly MenuGroup[] => {
  const matches = (text: string) => text.toLowerCase().includes(query.toLowerCase());
  // A group can stay for its name alone, yet its components are still filtered: "badge" keeps a
  // group Badge but drops its component States.
  return entries
    .filter(({ name, components }) => matches(name) || matches(Object.keys(components).join(" ")))
    .map(({ name, components }) => ({
      title: name,
      subItems: getComponents({ name, components }).filter((component) => matches(component.name)),
    }));
};

/**
 * A value with a component field is spread, so its further fields come along. Anything else is
 * taken as the component itself.
 */
export const getComponents = ({ name: group, components }: SandboxEntry): readonly ActiveComponent[] =>
  Object.entries(components).map(([name, record]) => ({
    group,
    name,
    ...(typeof record === "object" && "component" in record ? record : { component: record }),
  }));
