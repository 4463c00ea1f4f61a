import { ScrollView, StyleSheet } from "react-native";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { BannerSection } from "./BannerSection";

/** What somebody's schedule has for them now. Each section asks the server for itself, and again when they come back. */
const DashboardView = () => (
  <ScrollView contentContainerStyle={styles.page}>
    <BannerSection />
    <ScheduleContentWrapper />
  </ScrollView>
);

const styles = StyleSheet.create({ page: { paddingBottom: 80 } });

export default DashboardView;
