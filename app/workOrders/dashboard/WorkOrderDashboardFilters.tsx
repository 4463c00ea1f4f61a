/*
 * Lays out the filter controls in one row that scrolls sideways. The row keeps no state: choices
 * come in through `filters` and leave through `onUpdate`, which takes just the changed fields.
 */
import { ScrollView, StyleSheet } from "react-native";
import { t } from "../../core/translator";
import { AssignmentFilter } from "./AssignmentFilter";
import type { DashboardFilters, UpdateFilters } from "./filters";
import { LocationFilter } from "./LocationFilter";
import { TemplateFilters } from "./TemplateFilters";

interface Props {
  readonly filters: DashboardFilters;
  readonly onUpdate: UpdateFilters;
}

export const WorkOrderDashboardFilters = ({ filters, onUpdate }: Props) => (
  <ScrollView
    horizontal
    showsHorizontalScrollIndicator={false}
    role="group"
    aria-label={t("Filters")}
    style={styles.bar}
    contentContainerStyle={styles.chips}
  >
    <LocationFilter selected={filters.locationIds} onUpdate={onUpdate} />
    <AssignmentFilter
      selected={filters.assignedPersonIds}
      includeUnassigned={filters.includeUnassigned}
      onUpdate={onUpdate}
    />
    <TemplateFilters filters={filters} onUpdate={onUpdate} />
  </ScrollView>
);

/**
 * A ScrollView grows and shrinks by default. Without the zeros the bar would compete with the list
 * below it for the height of the screen.
 */
const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  chips: { paddingHorizontal: 12, paddingVertical: 8 },
});
