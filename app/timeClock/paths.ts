/*
 * Builds two routes under HOME_ROOT, so both follow when it changes.
 */
import { HOME_ROOT } from "../router/paths";

export const TIME_CLOCK_REPORT = `${HOME_ROOT}/report`;
export const WORK_ORDER_DASHBOARD = `${HOME_ROOT}/workOrderDashboard`;
