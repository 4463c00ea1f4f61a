import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AppBar } from "../../components/AppBar";
import { closeReport } from "../../items/navigation/reportsPaths";
import { useHistory } from "../../router";
import { ReportsMenuButton } from "./ReportsMenuButton";

interface Props {
  readonly title: string;
  /** Whether it can also show the numbers of other locations. */
  readonly hasLocations?: boolean;
  readonly actions?: ReactNode;
  readonly children: ReactNode;
}

/** Always with a way back, also while there is nothing to show. */
export const ReportPage = ({ title, hasLocations = false, actions, children }: Props) => {
  const history = useHistory();
  return (
    <View style={styles.fill}>
      <AppBar title={title} onBackButtonPressed={() => closeReport(history)}>
        {hasLocations && <ReportsMenuButton />}
        {actions}
      </AppBar>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
