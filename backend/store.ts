import { DatabaseSync } from 'node:sqlite';

/** How many milliseconds to wait if another program uses the file, for instance to copy it. */
const longestWait = 5000;

export const damaged =
  'The database of the local backend is damaged. End the program and run "npm run reset": it begins again with the data of the first day';

/** Messages for problems with the file or its disk, by SQLite's codes. They say what the user can do. */
const faults: Readonly<Record<number, string>> = {
  5: 'Another program holds the database of the local backend. Please close it',
  11: damaged,
  13: 'The disk is full: the local backend cannot store anything. Please make room on it',
  26: damaged,
};

/** The message for a problem with the file or its disk; undefined for any other error. */
export function storageFault(error: unknown): string | undefined {
  const { errcode } = error as { errcode?: number };
  // The lower byte is the kind of error, the others are details.
  return errcode === undefined ? undefined : faults[errcode & 0xff];
}

/**
 * Records as JSON in one SQLite file. A record belongs to an organization, or to nobody in particular
 * (organization ""), and its ids are compared without regard to letter case.
 */
export class Store {
  readonly #database: DatabaseSync;

  constructor(file: string) {
    this.#database = new DatabaseSync(file, { timeout: longestWait });
    this.#database.exec(`
      PRAGMA journal_mode = WAL;
      PRAGMA synchronous = NORMAL;
      CREATE TABLE IF NOT EXISTS records (
        kind TEXT NOT NULL,
        organization TEXT NOT NULL COLLATE NOCASE,
        id TEXT NOT NULL COLLATE NOCASE,
        json TEXT NOT NULL,
        PRIMARY KEY (kind, organization, id)
      ) WITHOUT ROWID;
    `);
  }

  collection<T extends object>(kind: string): Collection<T> {
    return new Collection<T>(this.#database, kind);
  }

  /** Runs `work` in a transaction: if it fails, all its changes are undone. */
  transaction<T>(work: () => T): T {
    if (this.#database.isTransaction) return work();
    this.#database.exec('BEGIN IMMEDIATE');
    try {
      const result = work();
      this.#database.exec('COMMIT');
      return result;
    } catch (error) {
      // If the disk is full, SQLite has already ended the transaction.
      if (this.#database.isTransaction) this.#database.exec('ROLLBACK');
      throw error;
    }
  }

  /** Checks the whole file, because a damaged part would otherwise show only when it is read. */
  isWhole(): boolean {
    return this.#database.prepare('PRAGMA quick_check(1)').get()?.['quick_check'] === 'ok';
  }

  isEmpty(): boolean {
    return this.#database.prepare('SELECT 1 FROM records LIMIT 1').get() === undefined;
  }

  /** Deletes all records, except those of one kind. */
  clear(except = ''): void {
    this.#database.prepare('DELETE FROM records WHERE kind <> ?').run(except);
  }

  close(): void {
    this.#database.close();
  }
}

export class Collection<T extends object> {
  readonly #database: DatabaseSync;
  readonly #kind: string;

  constructor(database: DatabaseSync, kind: string) {
    this.#database = database;
    this.#kind = kind;
  }

  get(organization: string, id: string): T | undefined {
    const row = this.#database
      .prepare('SELECT json FROM records WHERE kind = ? AND organization = ? AND id = ?')
      .get(this.#kind, organization, id);
    return row && (JSON.parse(row['json'] as string) as T);
  }

  /** The records of one organization, or of all, sorted by id. */
  all(organization?: string): T[] {
    const rows =
      organization === undefined
        ? this.#database.prepare('SELECT json FROM records WHERE kind = ? ORDER BY organization, id').all(this.#kind)
        : this.#database
            .prepare('SELECT json FROM records WHERE kind = ? AND organization = ? ORDER BY id')
            .all(this.#kind, organization);
    return rows.map((row) => JSON.parse(row['json'] as string) as T);
  }

  /** The records with this id in all organizations. */
  everywhere(id: string): T[] {
    const rows = this.#database
      .prepare('SELECT json FROM records WHERE kind = ? AND id = ? ORDER BY organization')
      .all(this.#kind, id);
    return rows.map((row) => JSON.parse(row['json'] as string) as T);
  }

  put(organization: string, id: string, record: T): void {
    this.#database
      .prepare(
        `INSERT INTO records (kind, organization, id, json) VALUES (?, ?, ?, ?)
         ON CONFLICT (kind, organization, id) DO UPDATE SET json = excluded.json`,
      )
      .run(this.#kind, organization, id, JSON.stringify(record));
  }

  remove(organization: string, id: string): boolean {
    const result = this.#database
      .prepare('DELETE FROM records WHERE kind = ? AND organization = ? AND id = ?')
      .run(this.#kind, organization, id);
    return result.changes > 0;
  }
}
