/*
 * Holds the French wording of the service's mails, calendar repeats and call notices as one object
 * of the type Words. Fixed texts are plain strings, and texts with values in them are functions
 * that only put their arguments into a template, so nothing here keeps state or depends on an
 * order of calls. Some return a pair: a short title without a full stop, then a sentence for the
 * text itself. The wording of repeats is built in steps: a helper picks singular or plural, the
 * entries for days, weeks and months add their details, and the result fits into the sentence that
 * says how often a meeting takes place.
 */
import { called } from './called';
import type { Words } from './Words';

/**
 * French drops the number for one and changes the words around it, so both forms are passed in
 * whole. Only the first # is replaced, so the plural form can hold one number: a count of 3 turns
 * "tous les # mois" into "tous les 3 mois", while 1 gives "tous les mois". A count of 0 takes the
 * plural form too.
 */
const every = (count: number, one: string, many: string) =>
  count === 1 ? one : `${many.replace('#', String(count))}`;
/**
 * Shared by both monthly patterns, which differ only in how they name the day after it.
 */
const month = (count: number) => every(count, 'tous les mois', 'tous les # mois');
/**
 * Read by position, counted from 0: index 0 is "premier" and index 4 is "dernier", not a fifth.
 * The order must stay as it is, or repeats would name another week.
 */
const NTH = ['premier', 'deuxième', 'troisième', 'quatrième', 'dernier'];

export const fr: Words = {
  // The template has no space after "Bonjour", so whatever separates the name from it has to come
  // out of called().
  hello: (name) => `Bonjour${called(name)},`,
  yourHost: 'Votre hôte',

  // The pair is read by position: the title comes first, the full sentence second.
  invitation: (host, subject) => [
    `${host} vous invite à « ${subject} »`,
    `${host} vous invite à la réunion « ${subject} ».`,
  ],
  // The sentence ends in a colon, so the new details have to follow it directly.
  change: (host, subject) => [
    `Réunion modifiée : « ${subject} »`,
    `${host} a modifié la réunion « ${subject} ». Voici les nouvelles informations :`,
  ],
  cancellation: (host, subject) => [
    `Réunion annulée : « ${subject} »`,
    `${host} a annulé la réunion « ${subject} ».`,
  ],
  withdrawal: (host, subject) => [
    `Invitation retirée : « ${subject} »`,
    `${host} a retiré votre invitation à « ${subject} ».`,
  ],
  // The host isn't named here, but the parameter stays so that the subject remains the second
  // argument, as in the entries above.
  reminder: (_, subject) => [`« ${subject} » commence bientôt`, `« ${subject} » commence bientôt.`],
  joinHere: (url) => `Rejoindre la réunion : ${url}`,
  accessCode: (code) => `Code d’accès : ${code}`,
  passcode: (code) => `Mot de passe de la réunion : ${code}`,
  byPhone: 'Par téléphone :',
  willYouCome: (url) => `Participerez-vous ? ${url}`,

  card: {
    invitation: (host) => `${host} vous invite`,
    change: (host) => `${host} a modifié cette réunion`,
    cancellation: (host) => `${host} a annulé cette réunion`,
    withdrawal: (host) => `${host} a retiré votre invitation`,
    // A function although its text is fixed, so that it can be called like the other occasions on
    // the card.
    reminder: () => 'Commence bientôt',
    seat: 'Votre inscription est confirmée',
    join: 'Rejoindre',
    link: 'Lien',
    accessCode: 'Code d’accès',
    passcode: 'Mot de passe de la réunion',
    byPhone: 'Par téléphone',
    willYouCome: 'Participerez-vous ?',
  },

  willYouComeTo: (subject) => `Participerez-vous à « ${subject} » ?`,
  answers: { attending: 'Oui', maybe_attending: 'Peut-être', not_attending: 'Non' },
  answered: (host) => `Merci. ${host} voit votre réponse, que vous pouvez modifier ici.`,

  fromTo: (from, to) => `de ${from} à ${to}`,
  // The pattern lands in the middle of the sentence, which is why the patterns below begin in
  // lower case. With "tous les jours" and 5 it reads "Se répète tous les jours, 5 fois". Only
  // undefined leaves out the number of times; a 0 would be written.
  repeats: (pattern, times) => `Se répète ${pattern}${times === undefined ? '' : `, ${times} fois`}`,
  onWorkdays: 'du lundi au vendredi',
  everyDays: (count) => every(count, 'tous les jours', 'tous les # jours'),
  // "Semaine" is feminine, hence "toutes" where days and months have "tous". For 2 and "lundi" it
  // reads "toutes les 2 semaines : lundi".
  everyWeeks: (count, days) => `${every(count, 'toutes les semaines', 'toutes les # semaines')} : ${days}`,
  // In French only the first of a month is an ordinal: day 1 gives "le 1er", day 15 gives "le 15".
  everyMonths: (count, day) => `${month(count)}, le ${day === 1 ? '1er' : day}`,
  // Without a weekday the pattern means a day of any kind: a count of 1 and nth 4 give "tous les
  // mois, le dernier jour". The ordinals are masculine, as "jour" and the French weekdays are.
  everyMonthsOn: (count, nth, weekday = 'jour') => `${month(count)}, le ${NTH[nth]} ${weekday}`,
  nextForYou: (when) => `À votre heure locale, la prochaine a lieu le ${when}`,
  nextMoved: (when) => `La prochaine a été déplacée : elle a lieu le ${when}`,
  allOff: 'Toutes les réunions de cette série sont annulées.',
  answerForAll: 'Votre réponse vaut pour toutes les réunions de cette série.',
  answerForOne: 'Cette réunion fait partie d’une série. Votre réponse ne vaut que pour elle.',
  onYourClock: 'À votre heure locale :',

  // The second text ends in a colon and speaks of "ce lien", so the personal link has to come
  // right after it.
  seat: (subject) => [
    `Votre inscription à « ${subject} »`,
    `Votre inscription à « ${subject} » est confirmée. Ce lien vous est strictement personnel :`,
  ],
  comeToVideo: (name) => `${name} vous invite à passer en vidéo`,
  incomingCall: (subject) => `Appel entrant : ${subject}`,
  missedCall: (subject) => `Appel manqué : ${subject}`,

  summaryOf: (subject) => `Résumé de « ${subject} »`,
  // No host means that the meeting is the reader's own: "votre réunion". The check is for
  // undefined alone, so an empty name would still be put after "la réunion de".
  peopleInMeeting: (host) =>
    `Ces personnes ont participé à ${host === undefined ? 'votre réunion' : `la réunion de ${host}`} :`,
  whatIsLeft: (isRecorded, url) =>
    `${isRecorded ? 'Enregistrement, chat et fichiers partagés' : 'Chat et fichiers partagés'} : ${url}`,
  transcriptOf: (subject) => `Transcription de « ${subject} »`,
  // The address stands at the very start of its line because the template keeps every character:
  // indenting it like code would put those spaces into the mail.
  transcriptIsThere: (url) => `Vous pouvez lire ici ce qui a été dit pendant votre réunion :
${url}`,

  securityCode: (code) => `${code} est votre code de sécurité`,
  enterCode: (code, minutes) => `Saisissez ce code pour vous connecter : ${code}

Il est valable ${minutes} minutes. Si vous n’avez pas essayé de vous connecter, quelqu’un connaît votre mot de passe : changez-le.`,
  enterProviderCode: (provider, code, minutes) => `Saisissez ce code pour continuer avec ${provider} : ${code}

Il est valable ${minutes} minutes. Si vous ne l’avez pas demandé, vous pouvez ignorer cet e-mail.`,
  welcome: (site) => `Bienvenue sur ${site}`,
  choosePassword: (url) => `Votre compte est prêt. Choisissez un mot de passe pour commencer :
${url}`,
  newPassword: 'Choisissez un nouveau mot de passe',
  // The hour is part of the text, unlike the minutes of the codes above, which are passed in. If
  // the link's lifetime changes, this sentence has to change with it.
  chooseNewPassword: (url) => `Ce lien vous permet de choisir un nouveau mot de passe dans l’heure qui vient :
${url}

Si vous n’êtes pas à l’origine de cette demande, vous pouvez ignorer cet e-mail.`,
  confirmAddress: 'Confirmez votre adresse e-mail',
  openToConfirm: (
    url,
  ) => `Ouvrez ce lien pour confirmer votre adresse. Les réunions auxquelles on vous invite apparaîtront alors dans votre liste, et vous pourrez inviter plus de personnes :
${url}

Si vous n’avez pas de compte chez nous, vous n’avez rien à faire.`,

  numberFor: (company) => `Un numéro d’appel pour ${company}`,
  // Each array entry becomes a paragraph, as the join puts a blank line between them. An empty
  // greeting is replaced by "le message habituel". Empty notes spread an empty array, so their
  // paragraph is left out altogether; an empty string in its place would add blank lines at the
  // end.
  numberWish: ({ name, email, company, country, greeting, notes }) =>
    [
      `${name} (${email}) demande un numéro d’appel pour ${company}.`,
      `Pays : ${country}`,
      `Message d’accueil : ${greeting || 'le message habituel'}`,
      ...(notes ? [`Remarques : ${notes}`] : []),
    ].join('\n\n'),
  // This # is printed as it stands, since the text doesn't pass through every().
  invoiceFor: (number, company) => `Facture #${number} pour ${company}`,
  totalDue: (amount) => `Total dû : ${amount}`,
  unpaid: {
    'Grace Period': (company) => [
      `Échec du paiement pour ${company}`,
      'Votre abonnement sera bientôt suspendu. Veuillez mettre à jour votre mode de paiement.',
    ],
    // The keys here are values to look up, not words to show, so they stay in English, with the
    // same capitals and space as in Words.
    Suspended: (company) => [
      `L’abonnement de ${company} est suspendu`,
      'Veuillez mettre à jour votre mode de paiement pour rétablir cet abonnement.',
    ],
  },
  receipt: { date: 'Date', invoice: 'Facture', tax: 'Taxe', paid: 'Montant payé' },

  processed: (file) => `${file} a été traité`,
  // The counts come first among the arguments but last in the sentence: 3, 5, "team.csv" and
  // "Acme" give "Hôtes de team.csv ajoutés à Acme et invités par e-mail : 3 sur 5."
  hostsAdded: (added, total, file, company) =>
    `Hôtes de ${file} ajoutés à ${company} et invités par e-mail : ${added} sur ${total}.`,
  notAdded: 'N’ont pas pu être ajoutés :',
};
