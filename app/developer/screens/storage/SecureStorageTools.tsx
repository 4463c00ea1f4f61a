import { REMOTE_CONSOLE_SERVICE } from "../../../core/logging/remoteConsoleConfig";
import { SecureStorage } from "../../../credentials/secureStorage";
import { QueryState } from "../../../graphql/client";
import { secureStore } from "../../../platform/secureStore";
import { type Column, DataTable } from "../../components/DataTable";
import { useRead } from "../../components/useRead";
import { MASK } from "./hideSecrets";

interface Entry {
  readonly service: string;
  readonly key: string;
  readonly hasValue: boolean;
}

const readEntries = async (): Promise<readonly Entry[]> => {
  const groups = [
    ...(await SecureStorage.getAllItems()),
    ...(await secureStore.getAll(REMOTE_CONSOLE_SERVICE)),
  ];
  return groups.flat().map(({ service, key, value }) => ({ service, key, hasValue: Boolean(value) }));
};

const columns: readonly Column<Entry>[] = [
  { title: "Service", getCell: ({ service }) => service },
  { title: "Key", getCell: ({ key }) => key },
  { title: "Value", getCell: ({ hasValue }) => (hasValue ? MASK : "") },
];

/** The entries of the device's secure storage, without the credentials in them. */
const SecureStorageTools = () => {
  const query = useRead(readEntries);
  const table = (rows: readonly Entry[]) => (
    <DataTable columns={columns} rows={rows} getKey={({ service, key }) => `${service} ${key}`} />
  );
  return (
    <QueryState
      query={query}
      data={query.data}
      failed="The secure storage could not be read."
      empty={table([])}
    >
      {table}
    </QueryState>
  );
};

export default SecureStorageTools;
