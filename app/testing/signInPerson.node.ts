/*
 * Signs in twice, first as the device and then as the person, and returns functions that send
 * GraphQL requests with one of the two tokens. Tokens come from a response header, and the
 * device's token has to accompany the person's sign-in.
 */
import { graphQLApiPath, graphQLDeviceAuth } from "../core/constants";
import { toGlobalId } from "../core/globalId";
import type { Seen } from "../graphql/client/seen";
import { connectDevice, post } from "./connectDevice.node";
import { writeMutation } from "./writeMutation";

interface GraphQLAnswer {
  readonly data?: Readonly<Record<string, unknown>> | null;
  readonly errors?: readonly { readonly message: string }[];
}

type ConnectedDevice = Awaited<ReturnType<typeof connectDevice>>;

/** Signs a person in, on a new device by default, and sends requests as that person. */
export async function signInPerson(address: string, personId: string, known?: ConnectedDevice) {
  // Passing `known` lets several people sign in on the same device.
  const device = known ?? (await connectDevice(address));
  const { deviceId, deviceKey: password } = device.credentials;
  const login = await post(address, graphQLDeviceAuth, { appId: "a", deviceId, password });
  const tokenOf = ({ headers }: { readonly headers: Headers }) => headers.get("kevra_auth_token") ?? "";
  const personal = await post(
    address,
    `${graphQLDeviceAuth}/person`,
    { appId: "a", password, personId },
    { kevra_auth_token: tokenOf(login) },
  );
  const token = tokenOf(personal);
  const mode = { mode: "LOCATION", id: toGlobalId("Location", device.locationId ?? "") };
  // Binds a token first, so `ask` and `askForNobody` differ in nothing else.
  const askWith =
    (kevra_auth_token: string) =>
    async (query: string, variables: object = {}) => {
      const headers = { kevra_auth_token, kevra_companyid: String(device.approved.companyId) };
      return (await post<GraphQLAnswer>(address, graphQLApiPath, { query, variables }, headers)).body;
    };
  const ask = askWith(token);
  return {
    device,
    token,
    ask,
    /** Asks as the device does while nobody is signed in. */
    askForNobody: askWith(tokenOf(login)),
    /** Runs a mutation and gives its payload. See `writeMutation` for the form of `mutation`. */
    mutate: async (mutation: string, input: object, seen?: Seen) => {
      const { name, text } = writeMutation(mutation);
      // `input` comes after `mode` and may replace it. GraphQL reports failures in the body, so
      // the first error is thrown here, even if data came along.
      const { data, errors } = await ask(text, { input: { mode, ...input }, seen });
      if (errors) throw new Error(errors[0]?.message);
      return data?.[name] as Readonly<Record<string, unknown>>;
    },
  };
}
