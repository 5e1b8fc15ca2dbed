/** A CSV file to be downloaded. */
export function csv(name: string, file: string): Response {
  return new Response(file, {
    headers: { 'content-type': 'text/csv; charset=utf-8', 'content-disposition': `attachment; filename="${name}.csv"` },
  });
}
