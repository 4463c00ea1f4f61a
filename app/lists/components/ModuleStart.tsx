import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../components";
import { AppBar } from "../../components/AppBar";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  /** The list of things to choose from. */
  readonly column: ReactNode;
  /** Shown beside the column until something is chosen. */
  readonly content?: ReactNode;
}

/** The first screen of an area that works with lists. */
export const ModuleStart = ({ title, column, content = <NoSelectedList /> }: Props) => (
  <View style={styles.fill}>
    <AppBar title={title} />
    <ResponsiveSideDrawerFrame drawer={column} content={content} />
  </View>
);

const NoSelectedList = () => (
  <EmptyState
    header={t("Get started, select a list")}
    caption={t("Completing tasks contributes to team's success.")}
  />
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
