import { getVariableValues, GraphQLError } from "graphql";
import { getId } from "../app/core/globalId";
import { parseOperation } from "../app/graphql/execution/operation";
import { compileQuery, type FieldPlan } from "../app/graphql/execution/plan";
import { getSchema } from "../app/graphql/execution/schema";
import type { Run } from "../app/graphql/execution/template";
import { isRecord, type JsonRecord } from "../app/graphql/http/json";
import { requireToken } from "./connection/access";
import type { LocationDatabase } from "./data/locationDatabase";
import { presignedAddress } from "./files";
import { type Answer, type Call, Refusal, requireText, textOf } from "./http/call";
import type { Services } from "./services";

/** Fields that are about a company's locations, each of which has its own tables. */
const ACROSS_LOCATIONS = new Set(["locations"]);

function readField(database: LocationDatabase, field: FieldPlan, run: Run): unknown {
  const started = field.start(run);
  const [sql, values = []] = started.statement;
  return started.read(database.query(sql, ...values)[0]);
}

/**
 * Answers operations that the application sends here: the same schema and the same compiled statements as on the
 * device, over the server's own tables.
 */
export function graphQL(services: Services, call: Call): Answer {
  const { body, headers } = call;
  const holder = requireToken(services, headers, "device", "person");
  const companyLocations = services.registry
    .locations()
    .filter(({ companyId }) => companyId === holder.companyId);
  if (headers.kevra_companyid !== holder.companyId)
    throw new Refusal(403, "The token belongs to another company");
  const variables = isRecord(body.variables) ? body.variables : {};
  if (!isOwnLocation(variables.mode, holder.locationId)) return { body: failure("UNAUTHORIZED") };

  try {
    const operation = parseOperation(requireText(body, "query"), textOf(body, "operationName"));
    if (operation.definition.operation !== "query") return { body: failure("The server takes no mutations") };
    const given = getVariableValues(getSchema(), operation.definition.variableDefinitions ?? [], variables);
    if (given.errors) return { body: { errors: given.errors.map(({ message }) => ({ message })) } };
    const run: Run = {
      variables: given.variableValues,
      context: {
        personId: holder.kind === "person" ? holder.personId : null,
        deviceId: holder.deviceId,
        locationId: holder.locationId,
      },
    };
    const data: Record<string, unknown> = {};
    for (const field of compileQuery(operation, given.variableValues)) {
      if ("error" in field) throw field.error;
      data[field.key] = ACROSS_LOCATIONS.has(field.name)
        ? companyLocations.flatMap(({ id }) => readField(services.database(id), field, run))
        : readField(services.database(holder.locationId), field, run);
      if (field.name === "companyFile")
        data[field.key] = withAddress(services, call, holder.locationId, data[field.key]);
    }
    return { body: { data } };
  } catch (error) {
    if (error instanceof GraphQLError) return { body: failure(error.message) };
    throw error;
  }
}

/** A device has files in a folder of its own; here they have addresses. */
function withAddress(services: Services, call: Call, locationId: string, file: unknown): unknown {
  if (!isRecord(file) || !("fileURI" in file)) return file;
  const [row] = services
    .database(locationId)
    .query("SELECT s3File FROM File WHERE id = ?", getId(textOf(file, "id")));
  return {
    ...file,
    fileURI: row?.s3File ? presignedAddress(services, call, "GET", String(row.s3File)) : null,
  };
}

const failure = (message: string) => ({ data: null, errors: [{ message }] });

/** Operations name the location that they work for; those that name none mean the token's own. */
function isOwnLocation(mode: unknown, locationId: string): boolean {
  const id = isRecord(mode) ? textOf(mode as JsonRecord, "id") : undefined;
  return id === undefined || getId(id) === locationId;
}
