import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useHistory, useWayBack } from "../../router";
import { AppBar } from "../AppBar";
import { ROWS_COLUMN, useAppTheme } from "../theme";

interface Props {
  readonly title: string;
  /** Where its arrow and the system's way back lead. The first page has none. */
  readonly parent?: string;
  /** Asked before somebody leaves it. */
  readonly mayLeave?: () => Promise<boolean>;
  /** At the right end of its bar. */
  readonly actions?: ReactNode;
  readonly children: ReactNode;
}

/** A page of the settings: its title, the way to the page above it, and rows that scroll. */
export const SettingsPage = ({ title, parent, mayLeave, actions, children }: Props) => {
  const history = useHistory();
  const { colors } = useAppTheme();
  const goUp = async (path: string) => {
    if (!mayLeave || (await mayLeave())) history.goUp(path);
  };
  const leave = parent === undefined ? undefined : () => void goUp(parent);
  useWayBack(leave);
  return (
    <View style={styles.fill}>
      <AppBar title={title} onBackButtonPressed={leave}>
        {actions}
      </AppBar>
      <ScrollView>
        <View style={[styles.rows, { backgroundColor: colors.surface }]}>{children}</View>
      </ScrollView>
    </View>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  rows: ROWS_COLUMN,
});
