/*
 * Turns records of the location into sorted options for the settings: roles with their people,
 * sensor templates and checklists. The three functions follow one path: drop inactive records,
 * shape the rest with texts that are never null, then sort by what is shown. Missing collections
 * become empty lists, so callers need no null checks.
 */
import { compareNaturally } from "../../../../core/text/naturalOrder";
import type { SensorSettings_online_Query as SettingsQuery } from "../__generated__/SensorSettings_online_Query.graphql";
import { compareRoles } from "../rules/channels";

// Options made from records of the location.

type Missing = null | undefined;
type Response = SettingsQuery["response"];
type Role = NonNullable<Response["roles"]>[number];
export type Recipient = NonNullable<Role["people"]>[number];
/**
 * The connection can be null at several levels, hence one `NonNullable` for each step down to the
 * node.
 */
type TemplateGroup = NonNullable<
  NonNullable<NonNullable<NonNullable<Response["sensorTemplateGroups"]>["edges"]>[number]>["node"]
>;
type Template = NonNullable<TemplateGroup["templates"]>[number];

export interface RoleOption {
  readonly id: string;
  readonly name: string;
  readonly isSensorsAdmin: boolean;
  /** The people with the role. */
  readonly people: readonly Recipient[];
  /** Says whose role it is, where several have the same name. */
  readonly description?: string;
}

export const getRoleOptions = (roles: readonly Role[] | Missing): readonly RoleOption[] => {
  const all = roles ?? [];
  // Looks through all roles, including inactive ones, so the result doesn't depend on the filter
  // below. With managers in "Harbor" and "Mill", the remaining one is still described after the
  // other is made inactive.
  const hasNamesake = ({ name }: Role) => all.filter((other) => other.name === name).length > 1;
  // Inactive people are left out as well. The description prefers the location's name to that of
  // the content group and stays undefined if the role has neither.
  return all
    .filter(({ isActive }) => isActive)
    .map((role) => ({
      id: role.id,
      name: role.name ?? "",
      isSensorsAdmin: role.isSensorAdmin === true,
      people: (role.people ?? [])
        .filter(({ isActive }) => isActive)
        .toSorted((one, other) =>
          compareNaturally((one.firstName ?? "").toLowerCase(), (other.firstName ?? "").toLowerCase()),
        ),
      description: hasNamesake(role)
        ? (role.location?.name ?? role.contentGroup?.name ?? undefined)
        : undefined,
    }))
    .toSorted(compareRoles);
};

/**
 * Keeps the whole template, so whoever gets the chosen option can read its other fields without a
 * second lookup.
 */
export interface TemplateOption extends Template {
  readonly label: string;
  readonly value: string;
}

/**
 * A template is offered only if both it and its group are active. Templates of all groups end up
 * in one list sorted by name, not grouped.
 */
export const getSensorTemplateOptions = (groups: readonly TemplateGroup[]): readonly TemplateOption[] =>
  groups
    .filter(({ isActive }) => isActive)
    .flatMap(({ templates }) => templates ?? [])
    .filter(({ isActive }) => isActive)
    .map((template) => ({ ...template, label: template.name ?? "", value: template.id }))
    .toSorted((one, other) => compareNaturally(one.label, other.label));

/**
 * Names only the fields that are used, so records from different queries fit.
 */
interface ListTemplate {
  readonly id: string;
  readonly isActive?: boolean | Missing;
  readonly title?: string | Missing;
}

interface ListOption {
  readonly id: string;
  readonly label: string;
}

/** Lists that people can be told to do after an alert. */
export const getListTemplateOptions = (lists: readonly ListTemplate[] | Missing): readonly ListOption[] =>
  (lists ?? [])
    .filter(({ isActive }) => isActive)
    .map(({ id, title }) => ({ id, label: title ?? "" }))
    .toSorted((one, other) => compareNaturally(one.label.toLowerCase(), other.label.toLowerCase()));
