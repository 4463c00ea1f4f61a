import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../../components";
import { type AppTheme, useDimensions, useDynamicStyleSheet } from "../../../components/theme";
import { t } from "../../../core/translator";
import { ListDisplayQueryWrapper } from "../checklist/ListDisplayQueryWrapper";
import { useOpenListId } from "../../routes";
import { ListInstancesColumn } from "./ListInstancesColumn";

/** The lists of the location, and beside them the one that is open. A phone shows one of the two. */
export const ListInstances = () => {
  const openListId = useOpenListId();
  const { isMobile } = useDimensions();
  const styles = useDynamicStyleSheet(sheet);
  const hidesColumn = isMobile && openListId !== null;
  return (
    <View style={styles.frame}>
      {/* The column keeps its place in the list while it is out of sight. */}
      <View style={[isMobile ? styles.pane : styles.column, hidesColumn && styles.hidden]}>
        <ListInstancesColumn />
      </View>
      {openListId !== null ? (
        <View style={styles.pane}>
          <ListDisplayQueryWrapper key={openListId} listInstanceId={openListId} />
        </View>
      ) : (
        !isMobile && (
          <View style={styles.pane}>
            <EmptyState
              icon="clipboard-check-outline"
              header={t("Get started, select a list.")}
              caption={t("Completing tasks contributes to the team's success.")}
            />
          </View>
        )
      )}
    </View>
  );
};

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    frame: { flex: 1, flexDirection: "row" },
    column: {
      width: "36%",
      minWidth: 280,
      maxWidth: 380,
      borderRightWidth: 1,
      borderRightColor: colors.divider,
    },
    pane: { flex: 1, minWidth: 0 },
    hidden: { display: "none" },
  });
