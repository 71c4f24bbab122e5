/*
 * Holds the Spanish wording of the mails, in the polite form, under the keys that `Words` demands.
 * The parameters take their types from there, and a pair is again the subject followed by the
 * opening sentence. Several phrases are built differently from the English ones, with a colon or a
 * comma where Spanish would otherwise need an article or a verb that agrees. As the greeting ends
 * in a colon, the texts after it begin with a capital letter.
 */
import { called } from './called';
import type { Words } from './Words';

const every = (count: number, one: string, many: string) => (count === 1 ? one : `cada ${count} ${many}`);
/**
 * "primer" and "tercer" are the short forms used before a masculine noun. They fit because the
 * weekdays and "día" are all masculine.
 */
const NTH = ['primer', 'segundo', 'tercer', 'cuarto', 'último'];

export const es: Words = {
  // The comma is handed to `called` as part of what precedes the name, so it goes when the name
  // does: "Hola, Hanna Berg:" or just "Hola:".
  hello: (name) => `Hola${called(name, ', ')}:`,
  yourHost: 'Su anfitrión',

  invitation: (host, subject) => [
    `${host} le invita a "${subject}"`,
    `${host} le invita a la reunión "${subject}".`,
  ],
  change: (host, subject) => [
    `"${subject}" ha cambiado`,
    `${host} ha cambiado la reunión "${subject}". Ahora queda así:`,
  ],
  cancellation: (host, subject) => [
    `"${subject}" se ha cancelado`,
    `${host} ha cancelado la reunión "${subject}".`,
  ],
  withdrawal: (host, subject) => [
    `Se ha retirado su invitación a "${subject}"`,
    `${host} ha retirado su invitación a "${subject}".`,
  ],
  // The host is skipped, but its place has to stay, or the subject would be read from the wrong
  // argument.
  reminder: (_, subject) => [`"${subject}" empieza pronto`, `"${subject}" empieza pronto.`],
  joinHere: (url) => `Únase aquí: ${url}`,
  accessCode: (code) => `Código de acceso: ${code}`,
  // Says that it is the meeting's, because "contraseña" alone means the account's password in the
  // mails about signing in.
  passcode: (code) => `Contraseña de la reunión: ${code}`,
  byPhone: 'Por teléfono:',
  willYouCome: (url) => `¿Asistirá? ${url}`,

  card: {
    // Leaves out the "a" that the mail's subject line has, so that it is complete without the
    // subject below.
    invitation: (host) => `${host} le invita`,
    change: (host) => `${host} ha cambiado esta reunión`,
    cancellation: (host) => `${host} ha cancelado esta reunión`,
    withdrawal: (host) => `${host} ha retirado su invitación`,
    reminder: () => 'Empieza pronto',
    seat: 'Su plaza está reservada',
    join: 'Unirse',
    link: 'Enlace',
    accessCode: 'Código de acceso',
    passcode: 'Contraseña de la reunión',
    byPhone: 'Por teléfono',
    willYouCome: '¿Asistirá?',
  },

  willYouComeTo: (subject) => `¿Asistirá a "${subject}"?`,
  answers: { attending: 'Sí', maybe_attending: 'Quizás', not_attending: 'No' },
  answered: (host) => `Gracias. ${host} ve su respuesta, y puede cambiarla aquí.`,

  fromTo: (from, to) => `${from} a ${to}`,
  // Adds the count only where there is one, and "vez" changes its spelling in the plural: 1 gives
  // ", 1 vez" and 3 gives ", 3 veces".
  repeats: (pattern, times) =>
    `Se repite ${pattern}${times === undefined ? '' : `, ${times} ${times === 1 ? 'vez' : 'veces'}`}`,
  onWorkdays: 'de lunes a viernes',
  everyDays: (count) => every(count, 'todos los días', 'días'),
  // The colon lets the days follow as a bare list, without an article for each: "cada 2 semanas:
  // lunes".
  everyWeeks: (count, days) => `${every(count, 'todas las semanas', 'semanas')}: ${days}`,
  everyMonths: (count, day) => `${every(count, 'todos los meses', 'meses')}, el día ${day}`,
  everyMonthsOn: (count, nth, weekday = 'día') =>
    `${every(count, 'todos los meses', 'meses')}, el ${NTH[nth]} ${weekday}`,
  nextForYou: (when) => `En su hora local, la próxima es el ${when}`,
  nextMoved: (when) => `La próxima se ha cambiado: es el ${when}`,
  allOff: 'Se han cancelado todas las reuniones de esta serie.',
  answerForAll: 'Su respuesta vale para todas las reuniones de esta serie.',
  answerForOne: 'Esta es una reunión de una serie. Su respuesta vale solo para ella.',
  onYourClock: 'En su hora local:',

  seat: (subject) => [
    `Su plaza: "${subject}"`,
    `Se ha registrado en "${subject}". Este enlace es solo para usted:`,
  ],
  comeToVideo: (name) => `${name} le pide que pase a vídeo`,
  incomingCall: (subject) => `Llamada entrante: ${subject}`,
  missedCall: (subject) => `Llamada perdida: ${subject}`,

  summaryOf: (subject) => `Resumen de "${subject}"`,
  // Only the end of the sentence depends on the host; where it is `undefined`, the reader held the
  // meeting.
  peopleInMeeting: (host) =>
    `Estas personas han participado en ${host === undefined ? 'su reunión' : `la reunión de ${host}`}:`,
  whatIsLeft: (isRecorded, url) =>
    `${isRecorded ? 'Grabación, chat y archivos compartidos' : 'Chat y archivos compartidos'}: ${url}`,
  transcriptOf: (subject) => `Transcripción de "${subject}"`,
  transcriptIsThere: (url) => `Aquí puede leer lo que se ha dicho en su reunión:
${url}`,

  securityCode: (code) => `${code} es su código de seguridad`,
  // `minutes` comes from the caller. The line breaks belong to the text, so the lines after the
  // first must not be indented.
  enterCode: (code, minutes) => `Introduzca este código para iniciar sesión: ${code}

Es válido durante ${minutes} minutos. Si no ha intentado iniciar sesión, alguien conoce su contraseña: cámbiela.`,
  enterProviderCode: (
    provider,
    code,
    minutes,
  ) => `Introduzca este código para continuar con ${provider}: ${code}

Es válido durante ${minutes} minutos. Si no lo ha solicitado, puede ignorar este correo.`,
  welcome: (site) => `Le damos la bienvenida a ${site}`,
  choosePassword: (url) => `Su cuenta está lista. Elija una contraseña para empezar:
${url}`,
  newPassword: 'Elija una contraseña nueva',
  // The hour is part of the wording here too, so it must agree with the other languages.
  chooseNewPassword: (url) => `Con este enlace puede elegir una contraseña nueva durante la próxima hora:
${url}

Si no lo ha solicitado, no tiene que hacer nada.`,
  confirmAddress: 'Confirme su dirección de correo',
  openToConfirm: (
    url,
  ) => `Abra este enlace para confirmar su dirección. Así, las reuniones a las que le inviten aparecerán en su lista y podrá invitar a más personas:
${url}

Si no tiene una cuenta con nosotros, no tiene que hacer nada.`,

  numberFor: (company) => `Un número de marcación para ${company}`,
  // An empty greeting reads "el habitual", and empty notes vanish together with their blank line,
  // because the spread adds nothing to the list that is joined.
  numberWish: ({ name, email, company, country, greeting, notes }) =>
    [
      `${name} (${email}) solicita un número de marcación para ${company}.`,
      `País: ${country}`,
      `Saludo: ${greeting || 'el habitual'}`,
      ...(notes ? [`Notas: ${notes}`] : []),
    ].join('\n\n'),
  invoiceFor: (number, company) => `Factura #${number} de ${company}`,
  totalDue: (amount) => `Importe total: ${amount}`,
  unpaid: {
    'Grace Period': (company) => [
      `Pago fallido de ${company}`,
      'Su suscripción se suspenderá pronto. Actualice su forma de pago.',
    ],
    // The key stays in English as `Words` spells it; a translated one would be a type error.
    Suspended: (company) => [
      `La suscripción de ${company} está suspendida`,
      'Actualice su forma de pago para restablecer esta suscripción.',
    ],
  },
  receipt: { date: 'Fecha', invoice: 'Factura', tax: 'Impuesto', paid: 'Importe pagado' },

  processed: (file) => `${file} se ha procesado`,
  // The numbers stand at the end, after a colon, so nothing has to agree with them: "… : 1 de 5"
  // works as well as "… : 0 de 5". That is why there is no case for 1, as in the other languages.
  hostsAdded: (added, total, file, company) =>
    `Anfitriones de ${file} añadidos a ${company} e invitados por correo electrónico: ${added} de ${total}.`,
  notAdded: 'No se han podido añadir:',
};
