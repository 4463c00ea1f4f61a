import { t } from "../../core/translator";

export const formatHours = (count: number): string =>
  t({ one: "1 hour", other: "%{count} hours" }, { count: Math.round(count * 100) / 100 });

/** An amount such as "+$24.50", or "$0.00" where nothing changes. */
export const formatLaborCostChange = (change: number): string => {
  const sign = change > 0 ? "+" : change < 0 ? "-" : "";
  return `${sign}$${Math.abs(change).toFixed(2)}`;
};
