/*
 * Lets the user choose how the people list is sorted and which roles it shows. The choices are
 * collected in a local draft, and the list changes only after "Apply". Each way out goes through
 * the drawer's `onClose`, which hands the draft to the caller if it was applied and cancels
 * otherwise.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Divider, type PopupProps } from "../../../components";
import { Chip } from "../../../components/Chip";
import { Drawer } from "../../../components/Drawer";
import { SegmentedButtonGroup } from "../../../components/SegmentedButtonGroup";
import type { SortOrder } from "../../../core/records/comparator";
import { t } from "../../../core/translator";

export interface PeopleFilters {
  readonly sortDirection: SortOrder;
  readonly sortBy: "firstName" | "lastName";
  /** Shows people with at least one of these roles, or everybody if it is empty. */
  readonly roleIds: readonly string[];
}

interface Props extends PopupProps<PeopleFilters> {
  /**
   * The section for roles is left out if this is empty.
   */
  readonly roles: readonly { readonly id: string; readonly name?: string | null }[];
  readonly filters: PeopleFilters;
}

export const PeopleFilterDrawer = ({ roles, filters, open, requestClose, cancel, complete }: Props) => {
  // `filters` only sets the start of the draft. Closing without "Apply" therefore leaves the
  // caller's filters as they were.
  const [chosen, setChosen] = useState(filters);
  // Tells `onClose` why the drawer closes, since "Apply" and the close button both use
  // `requestClose`.
  const [isApplied, setIsApplied] = useState(false);
  const { sortBy, sortDirection, roleIds } = chosen;
  // Merges into the current draft, not the one of the last render, so two quick changes to
  // different fields both survive.
  const change = (changes: Partial<PeopleFilters>) => setChosen((current) => ({ ...current, ...changes }));
  // Removes a chosen role and appends one that isn't chosen. With `["a", "b"]`, pressing "a" gives
  // `["b"]`, and pressing "c" gives `["a", "b", "c"]`. A new array is made each time, because the
  // first one still belongs to the caller's filters.
  const toggle = (id: string) =>
    change({ roleIds: roleIds.includes(id) ? roleIds.filter((other) => other !== id) : [...roleIds, id] });
  const apply = () => {
    setIsApplied(true);
    requestClose();
  };
  // `isApplied` is state, so `onClose` sees it as true only after a new render. If `requestClose`
  // called `onClose` synchronously, "Apply" would end in `cancel`.
  return (
    <Drawer visible={open} onClose={() => (isApplied ? complete(chosen) : cancel())}>
      <Drawer.Header title={t("Filter")} onClose={requestClose} />
      <Divider />
      <Drawer.Content>
        <Drawer.ContentSection label={t("Sort by")}>
          <View style={styles.sorting}>
            <SegmentedButtonGroup
              activeIndex={sortBy === "firstName" ? 0 : 1}
              buttons={[
                { label: t("First name"), onPress: () => change({ sortBy: "firstName" }) },
                { label: t("Last name"), onPress: () => change({ sortBy: "lastName" }) },
              ]}
            />
            <SegmentedButtonGroup
              activeIndex={sortDirection === "asc" ? 0 : 1}
              buttons={[
                { label: t("A to Z"), onPress: () => change({ sortDirection: "asc" }) },
                { label: t("Z to A"), onPress: () => change({ sortDirection: "desc" }) },
              ]}
            />
          </View>
        </Drawer.ContentSection>
        {roles.length > 0 && (
          <Drawer.ContentSection label={t("Roles")}>
            <View style={styles.roles}>
              {roles.map(({ id, name }) => (
                <Chip
                  key={id}
                  selected={roleIds.includes(id)}
                  allowPressWhenSelected
                  onPress={() => toggle(id)}
                >
                  {name ?? ""}
                </Chip>
              ))}
            </View>
          </Drawer.ContentSection>
        )}
      </Drawer.Content>
      <Drawer.FooterButton text={t("Apply")} onPress={apply} />
    </Drawer>
  );
};

/**
 * The chips wrap onto further rows, so a long list of roles still fits the width of the drawer.
 */
const styles = StyleSheet.create({
  sorting: { gap: 12, paddingHorizontal: 16 },
  roles: { flexDirection: "row", flexWrap: "wrap", paddingHorizontal: 12 },
});
