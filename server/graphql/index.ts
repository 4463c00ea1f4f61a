import { execute, type GraphQLFieldResolver, GraphQLError, parse, specifiedRules, validate } from "graphql";
import { getId } from "../../app/core/globalId";
import { isRecord, type JsonRecord } from "../../app/core/records/json";
import { namedOrNull } from "../../app/graphql/execution/leaves";
import { onServer } from "../../app/graphql/execution/mapping";
import { resolvePlainly, typeOfNode } from "../../app/graphql/execution/plainResolver";
import { getSchema } from "../../app/graphql/execution/schema";
import { typeMappings } from "../../app/graphql/types";
import { requireToken } from "../connection/access";
import { findColleague } from "../connection/accounts";
import { type Answer, type Call, Refusal, requireText, textOf } from "../http/call";
import type { Services } from "../services";
import { writeTogether } from "./changes";
import {
  type Answers,
  createContext,
  type FieldAnswer,
  type LocatedRow,
  type Mutate,
  type ServerContext,
} from "./context";
import { fileAnswers } from "./files";
import { listHistoryAnswers } from "./listHistory";
import { listScheduleAnswers } from "./listSchedules";
import { locationAnswers } from "./locations";
import { refuseFieldsOfDevices } from "./onDevice";
import { peopleAnswers } from "./people";
import { printerAnswers } from "./printers";
import { processAnswers } from "./processes";
import { reportAnswers } from "./reports";
import { reviewAnswers } from "./reviews";
import { scheduleAnswers } from "./schedule";
import { sensorAnswers } from "./sensors";
import { workOrderAnswers } from "./workOrders";

/** Answers that only the server gives, or gives differently from a device. Each area adds its own here. */
const areas: readonly Answers[] = [
  fileAnswers,
  listHistoryAnswers,
  listScheduleAnswers,
  locationAnswers,
  peopleAnswers,
  printerAnswers,
  reportAnswers,
  processAnswers,
  reviewAnswers,
  ...scheduleAnswers,
  ...sensorAnswers,
  workOrderAnswers,
];

const findAnswer = <Answer = FieldAnswer>(typeName: string, fieldName: string): Answer | undefined =>
  (areas as readonly Readonly<Record<string, Readonly<Record<string, Answer>> | undefined>>[])
    .map((answers) => answers[typeName]?.[fieldName])
    .find(Boolean);

/** Carries out a mutation once, however often the device repeats it. One that failed may be tried again. */
function once(
  { services: { carriedOut }, deviceId }: ServerContext,
  mutation: string,
  carryOut: () => Promise<object>,
): Promise<object> {
  const key = `${deviceId} ${mutation}`;
  const payload = carriedOut.get(key) ?? carryOut();
  carriedOut.set(key, payload);
  payload.catch(() => carriedOut.delete(key));
  return payload;
}

async function mutate(name: string, input: JsonRecord, context: ServerContext): Promise<object> {
  const mutation = findAnswer<Mutate<JsonRecord>>("Mutation", name);
  if (!mutation) throw new GraphQLError(`The server does not carry out "${name}"`);
  const carryOut = async () => {
    const written = writeTogether(context, () => mutation(input, context));
    return typeof written === "function" ? written() : written;
  };
  const clientMutationId = textOf(input, "clientMutationId");
  const payload = await (clientMutationId
    ? once(context, `${name} ${clientMutationId}`, carryOut)
    : carryOut());
  return Array.isArray(payload) ? payload : { ...payload, clientMutationId };
}

const resolveField: GraphQLFieldResolver<LocatedRow, ServerContext> = async (source, args, context, info) => {
  const { parentType, fieldName, returnType, schema } = info;
  if (parentType === schema.getMutationType())
    return mutate(fieldName, (args as { readonly input: JsonRecord }).input, context);
  const answer = findAnswer(parentType.name, fieldName);
  if (answer) return answer(source, args, context, info);
  const isStored = typeMappings[parentType.name]?.fields[fieldName] !== onServer;
  const isMapped = parentType === schema.getQueryType() || (parentType.name in typeMappings && isStored);
  return namedOrNull(
    returnType,
    isMapped ? await resolvePlainly(source, args, context, info) : source[fieldName],
  );
};

/**
 * Answers operations that the application sends here: the same schema and the same mappings as on the device, over the
 * server's own tables, and on top of them what no device can answer.
 */
export async function graphQL(services: Services, call: Call): Promise<Answer> {
  const { body, headers } = call;
  const holder = requireToken(services, headers, "device", "person");
  if (headers.kevra_companyid !== holder.companyId)
    throw new Refusal(403, "The token belongs to another company");
  const locationIds = services.registry
    .locations()
    .filter(({ companyId }) => companyId === holder.companyId)
    .map(({ id }) => id);
  const variables = isRecord(body.variables) ? body.variables : {};
  if (!isOwnLocation(variables, holder.locationId)) return { body: failure("UNAUTHORIZED") };

  // A token lasts for hours, and so may outlast its person's work here.
  const isColleague =
    holder.kind === "person" && findColleague(services, holder.locationId, holder.personId) !== undefined;
  const personId = isColleague ? holder.personId : null;

  try {
    const document = parse(requireText(body, "query"), { noLocation: true });
    const [fault] = validate(getSchema(), document, [...specifiedRules, refuseFieldsOfDevices]);
    if (fault) return { body: failure(fault.message) };
    const result = await execute({
      schema: getSchema(),
      document,
      operationName: textOf(body, "operationName"),
      variableValues: variables,
      contextValue: createContext({
        services,
        call,
        companyId: holder.companyId,
        personId,
        deviceId: holder.deviceId,
        locationId: holder.locationId,
        locationIds,
        seen: isRecord(variables.seen) ? variables.seen : {},
      }),
      typeResolver: typeOfNode,
      fieldResolver: resolveField,
    });
    return { body: result };
  } catch (error) {
    if (error instanceof GraphQLError) return { body: failure(error.message) };
    throw error;
  }
}

const failure = (message: string) => ({ data: null, errors: [{ message }] });

/** Operations name the location that they work for; those that name none mean the token's own. */
function isOwnLocation({ mode, input }: JsonRecord, locationId: string): boolean {
  const given = mode ?? (isRecord(input) ? input.mode : undefined);
  const id = isRecord(given) ? textOf(given, "id") : undefined;
  return id === undefined || getId(id) === locationId;
}
