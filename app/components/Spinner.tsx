import { ActivityIndicator, type ActivityIndicatorProps } from "react-native";
import { t } from "../core/translator";

/** Turns while something is under way, and says so to those who can't see it. */
export const Spinner = (props: ActivityIndicatorProps) => (
  <ActivityIndicator aria-label={t("Loading")} {...props} />
);
