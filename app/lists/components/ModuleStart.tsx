import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../components";
import { AppBar } from "../../components/AppBar";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";

interface Props {
  readonly title: string;
  /** What there is to choose from. */
  readonly column: ReactNode;
}

/** The start of an area with lists. */
export const ModuleStart = ({ title, column }: Props) => (
  <View style={styles.fill}>
    <AppBar title={title} />
    <ResponsiveSideDrawerFrame
      drawer={column}
      content={
        <EmptyState
          header={t("Get started, select a list")}
          caption={t("Completing tasks contributes to team's success.")}
        />
      }
    />
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
