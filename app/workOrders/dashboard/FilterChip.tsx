import { StyleSheet } from "react-native";
import { usePromisePortal } from "../../components";
import { Chip } from "../../components/Chip";
import { MultiSelectDrawer } from "../../components/SelectDrawer";
import SnackbarManager from "../../components/snackbar/SnackbarManager";
import { t } from "../../core/translator";
import type { Query } from "../../graphql/client";
import { type Option, sortBySelectedOptions } from "./options";

interface Props {
  readonly title: string;
  /** Says in a few words what is chosen. */
  readonly label: string;
  readonly options: readonly Option[];
  readonly selected: readonly string[];
  /** An option that stands above the others. */
  readonly firstOption?: Option;
  /** The query that has read the options. */
  readonly query: Query<unknown>;
  readonly onApply: (ids: readonly string[]) => void;
}

const getOptionId = ({ id }: Option): string => id;
const getOptionLabel = ({ label }: Option): string => label;

/** One filter of the dashboard. It says what is chosen, and a press opens the choices. */
export const FilterChip = ({
  title,
  label,
  options,
  selected,
  firstOption,
  query: { data, loading, error, offline, retry },
  onApply,
}: Props) => {
  const { showPortalAsync } = usePromisePortal();
  const choose = async () => {
    const items = [...(firstOption ? [firstOption] : []), ...sortBySelectedOptions(options, selected)];
    const result = await showPortalAsync(MultiSelectDrawer<Option>, {
      title,
      buttonText: t("Apply"),
      enableClearSelection: true,
      items,
      // Leaves out choices that no longer exist, since nobody could uncheck them in the list.
      selected: selected.filter((id) => items.some((item) => item.id === id)),
      idExtractor: getOptionId,
      labelExtractor: getOptionLabel,
    });
    if (!result.data) return;
    const ids = result.data;
    // Whoever ticks all of several wants no filter, which would leave out what has none of them.
    const isAll = options.length > 1 && items.every(({ id }) => ids.includes(id));
    onApply(isAll ? ids.filter((id) => id === firstOption?.id) : ids);
  };
  const tellFailure = () =>
    SnackbarManager.show(t("The choices could not be loaded."), {
      action: { text: t("Retry"), onPress: retry },
    });
  const isMissing = data === null;
  return (
    <Chip
      selected={selected.length > 0}
      allowPressWhenSelected
      disabled={isMissing && (offline || loading || !error)}
      trailingIcon="chevron-down"
      accessibilityLabel={`${title}: ${label}`}
      onPress={() => (isMissing ? tellFailure() : void choose())}
      style={styles.chip}
    >
      {label}
    </Chip>
  );
};

const styles = StyleSheet.create({ chip: { maxWidth: 240 } });
