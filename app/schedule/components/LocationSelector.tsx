/*
 * Shows the chosen locations as badges and opens a drawer to change them. The component keeps no
 * selection of its own: the ids come in through selected, the drawer starts from them, and a saved
 * choice goes out through onChange. The parent has to pass the new ids back before the badges
 * change.
 */
import { StyleSheet, View } from "react-native";
import {
  Icon,
  layoutMetrics,
  type PopupProps,
  Text,
  Touchable,
  useAppTheme,
  usePromisePortal,
} from "../../components";
import { Badge } from "../../components/Badge";
import { MultiSelectDrawer } from "../../components/SelectDrawer";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import type { RequestLocation } from "../timeOff/locations";

interface Props {
  /** The locations to choose from. With only one there is nothing to choose. */
  readonly userSchedulingLocations: readonly RequestLocation[];
  /** Ids of the chosen locations. */
  readonly selected: readonly string[];
  readonly onChange: (locationIds: readonly string[]) => void;
  readonly title?: string;
  /** How many names are shown before the rest are only counted. */
  readonly badgesAmount?: number;
}

/**
 * What the drawer needs besides the controls of the popup. It completes with the ids that were
 * ticked when people saved.
 */
interface DrawerProps extends PopupProps<readonly string[]> {
  readonly items: readonly RequestLocation[];
  readonly selected: readonly string[];
}

/** Stays open while nothing is ticked, and says why. */
const LocationSelectorDrawer = ({ complete, ...props }: DrawerProps) => (
  <MultiSelectDrawer
    {...props}
    title={t("Select location")}
    buttonText={t("Save")}
    openSearchInitially
    idExtractor={({ id }) => id}
    labelExtractor={({ name }) => name ?? ""}
    closeOnEmpty={false}
    complete={(ids) =>
      ids.length > 0 ? complete(ids) : SnackbarManager.show(t("You must pick at least 1 location."))
    }
  />
);

/** Lets people choose the locations that a request is for. */
export const LocationSelector = ({
  userSchedulingLocations: offered,
  selected,
  onChange,
  title,
  badgesAmount = 2,
}: Props) => {
  const { colors } = useAppTheme();
  const { showPortalAsync } = usePromisePortal();
  // This return comes after the hooks, because React needs the same hooks on each render even if
  // the number of locations changes from one to two.
  if (offered.length < 2) return null;

  const choose = async () => {
    const { data } = await showPortalAsync(LocationSelectorDrawer, { items: offered, selected });
    // Without data nothing was saved, and the selection stays as it was. An empty array would pass
    // this check, but the drawer refuses to complete with one.
    if (data) onChange(data);
  };

  // Follows the order of selected, not that of the offered locations. An id that isn't offered
  // gives an empty array, which flatMap drops, so it is neither shown nor counted.
  const chosen = selected.flatMap((id) => offered.find((location) => location.id === id) ?? []);
  const shown = chosen.slice(0, badgesAmount);
  // With four chosen and badgesAmount 2, two names are shown and count is 2, which adds the badge
  // "+ 2 other locations".
  const count = chosen.length - shown.length;
  // If nothing is left to count, the last entry is false and the filter removes it. These labels
  // are not drawn when all the offered locations are chosen, since one green badge then stands for
  // them.
  const labels = [
    ...shown.map(({ name }) => name ?? ""),
    count > 0 && t({ one: "+ %{count} other location", other: "+ %{count} other locations" }, { count }),
  ].filter((label) => label !== false);
  return (
    <View style={styles.field}>
      {title !== undefined && <Text variant="subtitle1">{title}</Text>}
      <Touchable onPress={choose} style={[styles.row, { borderColor: colors.border }]}>
        <View style={styles.badges}>
          {chosen.length === offered.length ? (
            <Badge size="small" color="green" textUppercase label={t("All locations selected")} />
          ) : (
            labels.map((label) => <Badge key={label} size="small" color="teal" textUppercase label={label} />)
          )}
        </View>
        <Icon name="arrow-right" size={16} color={colors.textMuted} />
      </Touchable>
    </View>
  );
};

const styles = StyleSheet.create({
  field: { gap: 8 },
  row: {
    minHeight: layoutMetrics.mainTarget,
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    padding: 8,
    borderWidth: 1,
    borderRadius: 8,
  },
  badges: { flex: 1, flexDirection: "row", flexWrap: "wrap", gap: 8 },
});
