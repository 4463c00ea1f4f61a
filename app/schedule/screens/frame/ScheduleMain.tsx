import { StyleSheet, View } from "react-native";
import { type RouteEntry, Routes } from "../../../router";
import { ScheduleNavBar } from "./ScheduleNavBar";

/** The tabs of the schedule, above the bar that changes between them. */
export const ScheduleMain = ({ route }: { readonly route: RouteEntry }) => (
  <View style={styles.fill}>
    <View style={styles.tab}>
      <Routes routes={route.routes ?? []} />
    </View>
    <ScheduleNavBar />
  </View>
);

const styles = StyleSheet.create({ fill: { flex: 1 }, tab: { flex: 1, minHeight: 0 } });
