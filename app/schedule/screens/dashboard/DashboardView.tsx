/*
 * Stacks the parts of the dashboard in one scrolling page, in the order they have on screen. The
 * banner stands outside `ScheduleContentWrapper`, and the rest share it. No props pass between
 * them, so a section can be moved or taken out without touching the others.
 */
import { ScrollView, StyleSheet } from "react-native";
import { ScheduleContentWrapper } from "../frame/ScheduleContentWrapper";
import { BannerSection } from "./BannerSection";
import { FirstAvailabilitySection } from "./FirstAvailabilitySection";
import { NextShiftsSection } from "./NextShiftsSection";
import { PickupsSection } from "./PickupsSection";
import { RecentActivitySection } from "./RecentActivitySection";
import { ScheduleNotice } from "./ScheduleNotice";
import { TimeOffSection } from "./TimeOffSection";

/** The start of the schedule. Each section asks the server for itself, and again when somebody comes back. */
const DashboardView = () => (
  <ScrollView contentContainerStyle={styles.page}>
    <BannerSection />
    <ScheduleContentWrapper>
      <ScheduleNotice />
      <FirstAvailabilitySection />
      <NextShiftsSection />
      <RecentActivitySection />
      <PickupsSection />
      <TimeOffSection />
    </ScheduleContentWrapper>
  </ScrollView>
);

/**
 * Leaves room to scroll the last section clear of the bottom edge.
 */
const styles = StyleSheet.create({ page: { paddingBottom: 80 } });

export default DashboardView;
