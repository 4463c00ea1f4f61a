import type { SqlRow, SqlStatement, SqlValue } from "../../platform/sqlite";
import type { Batch, BatchRunner, QueryOptions } from "../batches";
import { isMark } from "../dirtyMarks";
import type { Entity, RowOf } from "../entities/declare";
import { deleteRows, insertRows, takeUpRows, updateRow, updateRows, upsertRow } from "../rows";
import { quoteName, quoteNames, type Where, whereSql } from "../sql";
import { createTableSql } from "../tableSql";

interface FindOptions<Row, K extends keyof Row = keyof Row> {
  readonly where?: Where<Row>;
  readonly select?: readonly K[];
  readonly order?: { readonly [C in keyof Row]?: "ASC" | "DESC" };
  readonly limit?: number;
}

interface SaveOptions extends Pick<QueryOptions, "durability"> {
  /** Leaves no marks, for changes that the ordinary upload must not send. */
  readonly skipDirtyEvents?: boolean;
}

/**
 * Reads and writes one table. Reads run at once. Writes are collected as statements, which `save` runs in one
 * transaction, or `getQueries` hands on. In a table that is uploaded, each changed row gets a mark.
 */
export class BaseRepository<E extends Entity = Entity> {
  private pending: SqlStatement[] = [];

  constructor(
    readonly connection: BatchRunner,
    readonly entity: E,
  ) {}

  async find<K extends keyof RowOf<E> & string = keyof RowOf<E> & string>(
    options: FindOptions<RowOf<E>, K> = {},
  ): Promise<Pick<RowOf<E>, K>[]> {
    const columns = options.select ?? this.entity.columns.map((column) => column.name);
    const where = options.where && whereSql(options.where);
    const order = Object.entries(options.order ?? {}).map(([name, way]) => `${quoteName(name)} ${way}`);
    const sql = [
      `SELECT ${quoteNames(columns)} FROM ${this.table}`,
      where && `WHERE ${where.sql}`,
      order.length > 0 && `ORDER BY ${order.join(", ")}`,
      options.limit !== undefined && "LIMIT ?",
    ];
    const limit = options.limit === undefined ? [] : [options.limit];
    return this.read(sql.filter(Boolean).join(" "), [...(where?.params ?? []), ...limit]);
  }

  async findOne(options: Omit<FindOptions<RowOf<E>>, "limit" | "select"> = {}): Promise<RowOf<E> | null> {
    const [row] = await this.find({ ...options, limit: 1 });
    return (row as RowOf<E> | undefined) ?? null;
  }

  async exists(where: Where<RowOf<E>>): Promise<boolean> {
    return (await this.findOne({ where })) !== null;
  }

  /** Adds a new row. Gives it with all columns, including defaults. */
  create(values: Partial<RowOf<E>>): RowOf<E> {
    const row = this.entity.create(values) as RowOf<E>;
    this.append(insertRows(this.entity, [row]));
    return row;
  }

  /** Adds a row that another device may add as well. If it arrives before this is written, it is taken up. */
  takeUp(values: Partial<RowOf<E>>): RowOf<E> {
    const row = this.entity.create(values) as RowOf<E>;
    this.append(takeUpRows(this.entity, [row]));
    return row;
  }

  /** Changes the row with this key. Columns without a value stay as they are. */
  update(row: Partial<RowOf<E>>): void {
    this.append(updateRow(this.entity, row));
  }

  /** Changes the rows that match now. Those that match only when the batch runs are left out. */
  async updateWhere({
    changes,
    where,
  }: {
    changes: Partial<RowOf<E>>;
    where: Where<RowOf<E>>;
  }): Promise<void> {
    const keys = this.entity.primaryKeys as (keyof RowOf<E> & string)[];
    const rows = (await this.find({ where, select: keys })) as Partial<RowOf<E>>[];
    this.append(updateRows(this.entity, rows, changes));
  }

  /**
   * Changes the row that `which` finds, or creates it with `more`. Gives it as it will be. Where devices have each made one
   * of their own, all of them change.
   */
  async updateOrCreate(
    which: Partial<RowOf<E>>,
    changes: Partial<RowOf<E>>,
    more: Partial<RowOf<E>> = {},
  ): Promise<RowOf<E>> {
    const rows = (await this.find({ where: which as Where<RowOf<E>> })) as Partial<RowOf<E>>[];
    if (rows.length === 0) rows.push(this.takeUp({ ...more, ...changes, ...which }));
    this.append(updateRows(this.entity, rows, changes));
    const given = Object.entries(changes).filter(([, value]) => value !== undefined);
    return { ...rows[0], ...Object.fromEntries(given) } as RowOf<E>;
  }

  /** Inserts the row, or changes the given columns of the row with its key. Leaves no mark. */
  upsert(values: Partial<RowOf<E>>): void {
    this.append(upsertRow(this.entity, values));
  }

  delete(rows: Partial<RowOf<E>> | readonly Partial<RowOf<E>>[]): void {
    const keys = (Array.isArray(rows) ? rows : [rows]) as readonly Partial<RowOf<E>>[];
    this.append(deleteRows(this.entity, keys));
  }

  createTable(): void {
    this.append([[createTableSql(this.entity)]]);
  }

  /** Adds statements of another repository, or plain SQL, to this one's transaction. */
  append(statements: Batch): void {
    this.pending.push(...statements);
  }

  getQueries(): Batch {
    return [...this.pending];
  }

  reset(): void {
    this.pending = [];
  }

  save(options?: SaveOptions): Promise<readonly SqlRow[]> {
    return saveTogether([this], options);
  }

  protected async read<Row>(sql: string, params: readonly SqlValue[] = []): Promise<Row[]> {
    return [...(await this.connection.executeSql<Row>([[sql, params]]))];
  }

  private get table(): string {
    return quoteName(this.entity.tableName);
  }
}

type WithPendingStatements = Pick<BaseRepository, "connection" | "getQueries" | "append" | "reset">;

/** Takes the collected statements. Those that come while a save runs wait for the next one. */
function take(repository: WithPendingStatements) {
  const statements = repository.getQueries();
  repository.reset();
  const giveBack = () => {
    const later = repository.getQueries();
    repository.reset();
    repository.append([...statements, ...later]);
  };
  return { statements, giveBack };
}

/** Runs the collected statements of several repositories of one connection, in their order, as one transaction. */
export async function saveTogether(
  repositories: readonly WithPendingStatements[],
  { skipDirtyEvents = false, durability }: SaveOptions = {},
): Promise<readonly SqlRow[]> {
  const taken = repositories.map(take);
  const batch = taken.flatMap(({ statements }) => statements);
  const connection = repositories[0]?.connection;
  if (!connection) return [];
  try {
    const statements = skipDirtyEvents ? batch.filter((statement) => !isMark(statement)) : batch;
    return await connection.executeSql(statements, { durability });
  } catch (error) {
    for (const { giveBack } of taken) giveBack();
    throw error;
  }
}
