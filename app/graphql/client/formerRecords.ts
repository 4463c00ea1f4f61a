import {
  type Disposable,
  type IEnvironment,
  type MutableRecordSource,
  type OperationDescriptor,
  RecordSource,
  recycleNodesInto,
  type RequestDescriptor,
  type SingularReaderSelector,
  type Snapshot,
  Store,
} from "relay-runtime";

/** What queries showed when their screen went out of sight, until they are answered again. */
const formerRecords = new WeakMap<RequestDescriptor, Store>();

/** Called when a screen goes out of sight, while the store still has its records. */
export const keepFormerRecords = (environment: IEnvironment, operation: OperationDescriptor): void => {
  // It came back and left again without an answer.
  if (formerRecords.has(operation.request)) return;
  const source = environment.getStore().getSource();
  const records = new RecordSource();
  const get = (id: string) => {
    const record = source.get(id);
    if (record) records.set(id, record);
    return record;
  };
  const reader = new Store(Object.create(source, { get: { value: get } }) as MutableRecordSource);
  // In development a new store looks at each record.
  records.clear();
  reader.check(operation);
  formerRecords.set(operation.request, new Store(records));
};

export const dropFormerRecords = ({ request }: OperationDescriptor): void =>
  void formerRecords.delete(request);

/**
 * A record store to which screens can come back. Where it has dropped records since, or others have left some incomplete,
 * such a screen goes on with its own former ones. Nobody else sees those.
 */
export class ReturnableStore extends Store {
  override lookup(selector: SingularReaderSelector): Snapshot {
    const present = super.lookup(selector);
    if (!present.isMissingData) return present;
    const former = formerRecords.get(selector.owner)?.lookup(selector);
    return former && !former.isMissingData ? former : present;
  }

  override subscribe(shown: Snapshot, callback: (snapshot: Snapshot) => void): Disposable {
    const { selector } = shown;
    if (shown.isMissingData || !formerRecords.has(selector.owner)) return super.subscribe(shown, callback);
    const present = super.lookup(selector);
    let isWhole = !present.isMissingData;
    return super.subscribe(present, (next) => {
      isWhole ||= !next.isMissingData;
      // What others have removed meanwhile stays until its screen takes it away.
      if (isWhole && next.data !== undefined)
        callback({ ...next, data: recycleNodesInto(shown.data, next.data) });
    });
  }
}
