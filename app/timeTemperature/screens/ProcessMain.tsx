import { StyleSheet, View } from "react-native";
import { EmptyState } from "../../components";
import { AppBar } from "../../components/AppBar";
import { ResponsiveSideDrawerFrame } from "../../components/SideDrawerFrame";
import { t } from "../../core/translator";
import { ProcessCategoryColumn } from "./ProcessCategoryColumn";

/** The start of the area: what there is to choose from. */
export const ProcessMain = () => (
  <View style={styles.fill}>
    <AppBar title={t("Time & Temperature")} />
    <ResponsiveSideDrawerFrame
      drawer={<ProcessCategoryColumn />}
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
