const people = [
  ['Ada Quinn', 'administrator'],
  ['Rita Song', 'requester'],
  ['Hana Berg', 'health specialist'],
  ['Olga Reed', 'administrator with pre-orders'],
  ['Bea Wong', 'requester with remote scanning'],
];

/** Where the application has opened, and as whom to look around. The backend may have another address. */
export function welcome(address: string, backend = address): string {
  return `
Orvanta is ready: ${address}

Press Login and pick a person, for instance
${people.map(([name, role]) => `  ${name!.padEnd(11)} ${role}`).join('\n')}

E-mails, SMS and one-time passwords: ${backend}/outside/mailbox
`;
}
