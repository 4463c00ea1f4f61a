/*
 * Builds the saved reports of the demo once, when the module loads, in the nested form of filters
 * with named fields. Their ids come from the names of report and field, so they stay the same from
 * one start to the next.
 */
import { toGlobalId } from "../../app/core/globalId";
import { idOf } from "../../app/core/uuid";
import { places } from "./content/places";
import { locationIdOf } from "./location";

interface Report {
  readonly name: string;
  readonly reportType: "COMPLETION" | "LIST_COMPLETION";
  readonly fields: Readonly<Record<string, readonly string[]>>;
}

/**
 * A field holds a list of strings, so a location goes in as JSON text with its global id and name.
 * All reports here share this list and cover all places.
 */
const locationIds = places.map(({ name }) =>
  JSON.stringify({ id: toGlobalId("Location", locationIdOf(name)), name }),
);

const reports: readonly Report[] = [
  {
    name: "Lists of the last week",
    reportType: "LIST_COMPLETION",
    fields: { dateFilterOption: ["LAST_7_DAYS"], statsType: ["CLOSED"], locationIds },
  },
  {
    name: "What is open today",
    reportType: "LIST_COMPLETION",
    fields: { dateFilterOption: ["TODAY"], statsType: ["OPEN"], locationIds },
  },
  {
    name: "Answers of yesterday",
    reportType: "COMPLETION",
    fields: { dateFilterOption: ["YESTERDAY"], statsType: ["CLOSED"], locationIds },
  },
];

/** Reports as the company's admins would have saved them. */
export const savedReports = reports.map(({ name, reportType, fields }) => ({
  id: toGlobalId("ReportFilter", idOf("report", name)),
  name,
  reportType,
  fields: Object.entries(fields).map(([field, values]) => ({
    id: toGlobalId("FilterField", idOf("report field", name, field)),
    isActive: true,
    name: field,
    values,
  })),
}));
