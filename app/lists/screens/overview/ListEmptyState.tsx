/*
 * Fills the column when there are no lists to show. Processes have their own state, NoProcess,
 * which takes none of the props; other lists get an icon and texts that depend on the category.
 * For somebody who is not signed in, that message is handed to LockedListsState, which shows it
 * when no locked lists are found.
 */
import { StyleSheet, View } from "react-native";
import { useAuth } from "../../../auth/components/AuthProvider";
import { EmptyState } from "../../../components";
import { t } from "../../../core/translator";
import { LIST_MODULES } from "../../../listEngine/constants";
import { ListCreator, type ListModule } from "../../components/columns/ListCreator";
import { LockedListsState } from "./LockedLists";
import { NoProcess } from "./ProcessNotices";

interface Props {
  readonly listCategory: string;
  /** Lists of past days, to which none can be added. */
  readonly readonly: boolean;
  readonly module: ListModule;
}

/**
 * The order matters: readonly comes before the category, so "MINE" on past days says that no list
 * was due and not that nothing is assigned. A category that is neither "MINE" nor "MANAGE" gets
 * the last texts.
 */
const getTexts = ({ listCategory, readonly }: Props) => {
  if (readonly) return { header: t("No lists in this time"), caption: t("No list was due on these days.") };
  if (listCategory === "MINE")
    return {
      header: t("Nothing is assigned to you"),
      caption: t("Lists appear here when they, or items in them, are assigned to you."),
    };
  if (listCategory === "MANAGE")
    return {
      header: t("No lists to manage"),
      caption: t("Lists appear here when you made them or your role manages them."),
    };
  return {
    header: t("Nothing to do right now"),
    caption: t("Lists appear here when it is time for them."),
  };
};

export const ListEmptyState = (props: Props) => (
  <View style={styles.fill}>
    {props.module === LIST_MODULES.TimeTemperature ? <NoProcess /> : <NoList {...props} />}
    {!props.readonly && <ListCreator listModules={[props.module]} />}
  </View>
);

const NoList = (props: Props) => {
  const { isAuthed } = useAuth();
  const nothing = (
    <EmptyState icon={props.readonly ? "history" : "check-circle-outline"} {...getTexts(props)} />
  );
  // The query for locked lists belongs to LockedListsState, so it isn't made here for somebody who
  // is signed in.
  return isAuthed ? nothing : <LockedListsState nothing={nothing} />;
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
