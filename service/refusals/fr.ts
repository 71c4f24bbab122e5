/*
 * Gives the French wording for the messages and page labels of the service, as one constant table
 * with no logic in it. The English sentence itself is the key, so a lookup succeeds only with
 * exactly the same text, down to the final full stop and the shape of the apostrophe. Names in
 * braces, such as {most} or {email}, mark places for values and appear unchanged in both
 * languages, while the words around them may move. Comments divide the entries by subject for the
 * reader, but the object is flat, so a sentence has one translation wherever it is used.
 */
import type { Refusals } from './index';

export const fr: Refusals = {
  // Signing in, and one's own account
  'Please sign in first.': "Veuillez d'abord vous connecter.",
  'Enter your password first.': "Veuillez d'abord saisir votre mot de passe.",
  'The current password is not correct.': 'Le mot de passe actuel est incorrect.',
  'Too many attempts, please try again later.': 'Trop de tentatives. Veuillez réessayer plus tard.',
  'This link has expired.': 'Ce lien a expiré.',
  'This link has expired or was already used. Request a new one.':
    'Ce lien a expiré ou a déjà été utilisé. Veuillez en demander un nouveau.',
  'The session has ended.': 'La session est terminée.',
  'This page belongs to a session that has ended.': 'Cette page appartient à une session terminée.',
  'This server has no room left to save anything. Please try again later.':
    'Ce serveur n’a plus de place pour enregistrer quoi que ce soit. Veuillez réessayer plus tard.',
  'This meeting was changed in another window after you opened it here. Open it again, then make your changes.':
    'Cette réunion a été modifiée dans une autre fenêtre après son ouverture ici. Rouvrez-la, puis faites vos modifications.',
  'This page is out of date. Load it again.': "Cette page n'est plus à jour. Veuillez la recharger.",
  'This page is out of date. Go back and load it again.':
    "Cette page n'est plus à jour. Veuillez revenir en arrière et la recharger.",
  'Switch to another account?': 'Passer à un autre compte\u00a0?',
  'You are signed in as {own}.': 'Vous utilisez le compte de {own}.',
  'This link opens the account of {other}.': 'Ce lien ouvre le compte de {other}.',
  'Stay in my account': 'Rester dans mon compte',
  'Switch account': 'Changer de compte',
  'You can invite up to {most} people a day.': "Vous pouvez inviter jusqu'à {most} personnes par jour.",
  'You can invite up to {most} people a day until you have confirmed your address. We have sent a link to {email}.':
    "Vous pouvez inviter jusqu'à {most} personnes par jour tant que vous n'avez pas confirmé votre adresse. Nous avons envoyé un lien à {email}.",
  'An account with this email address already exists.': 'Un compte avec cette adresse e-mail existe déjà.',
  'This email address is already in use.': 'Cette adresse e-mail est déjà utilisée.',
  'This is not an email address.': "Ce n'est pas une adresse e-mail.",
  'This username is not available.': "Ce nom d'utilisateur n'est pas disponible.",
  'There is no company at this address.': "Il n'y a pas d'entreprise à cette adresse.",
  'Your company decides whether security codes are used.':
    "C'est votre entreprise qui décide si des codes de sécurité sont utilisés.",
  'The site decides whether security codes are used.':
    "C'est le site qui décide si des codes de sécurité sont utilisés.",
  'You have too many phone numbers.': 'Vous avez trop de numéros de téléphone.',
  'Someone else has registered this phone number.':
    'Ce numéro de téléphone est déjà enregistré par une autre personne.',
  'A phone number begins with "+" and the country code.':
    "Un numéro de téléphone commence par «\u00a0+\u00a0» et l'indicatif du pays.",
  'An access code consists of digits.': "Un code d'accès ne contient que des chiffres.",
  'This access code is already in use.': "Ce code d'accès est déjà utilisé.",
  'This access code can’t be used any more.': "Ce code d'accès ne peut plus être utilisé.",
  'This passcode can’t be used.': 'Ce mot de passe ne peut pas être utilisé.',
  'The music needs a name without special characters.':
    'La musique doit porter un nom sans caractères spéciaux.',
  'This file is no MP3 or WAV recording, whatever its name says.':
    "Ce fichier n'est pas un enregistrement MP3 ou WAV, malgré son nom.",
  'This music is gone.': 'Cette musique n’existe plus.',
  'Only MP3 and WAV files are supported.': 'Seuls les fichiers MP3 et WAV sont pris en charge.',
  'The email address or password is not correct.': "L'adresse e-mail ou le mot de passe est incorrect.",
  'The code is wrong or has expired.': 'Le code est incorrect ou a expiré.',
  'The sign-in was cancelled.': 'La connexion a été annulée.',
  'The sign-in token is not valid.': "Ce lien de connexion n'est pas valide.",
  'Sign in at {address}': 'Veuillez vous connecter ici\u00a0: {address}',
  'Go back to your own account first.': "Veuillez d'abord revenir à votre propre compte.",
  'You cannot sign in as this host.': 'Vous ne pouvez pas vous connecter à la place de cet hôte.',
  'This is your own account.': "C'est votre propre compte.",
  'Sign in yourself to do that.': 'Pour cela, vous devez vous connecter vous-même.',
  'Only the owner of this account can do that.': 'Seul le titulaire de ce compte peut faire cela.',
  'You are the only administrator. Make someone else an administrator before you delete your account.':
    'Vous êtes le seul administrateur. Veuillez en nommer un autre avant de supprimer votre compte.',
  'The password must have at least 8 characters, with lowercase and uppercase letters, a number and a symbol.':
    'Le mot de passe doit comporter au moins 8 caractères, dont des minuscules, des majuscules, un chiffre et un symbole.',
  'The password can have up to 200 characters.': "Le mot de passe peut comporter jusqu'à 200 caractères.",
  'If an account uses this address, we have sent a link to it.':
    'Si un compte utilise cette adresse, nous y avons envoyé un lien.',
  'The passwords do not match.': 'Les mots de passe ne correspondent pas.',
  'The name is empty, too long or contains special characters.':
    'Le nom est vide, trop long ou contient des caractères spéciaux.',
  'The email address is invalid.': "L'adresse e-mail n'est pas valide.",
  'The public email address is invalid.': "L'adresse e-mail publique n'est pas valide.",
  'The address of the website is invalid.': "L'adresse du site web n'est pas valide.",
  'The PIN must have between 3 and 19 digits.': 'Le code PIN doit comporter de 3 à 19 chiffres.',
  'The access code must have between 3 and 19 digits.': "Le code d'accès doit comporter de 3 à 19 chiffres.",
  'The passcode can have up to 32 digits.':
    "Le mot de passe de la réunion peut comporter jusqu'à 32 chiffres.",
  'There is no such time zone.': "Ce fuseau horaire n'existe pas.",
  'There is no such playlist.': "Cette playlist n'existe pas.",
  'These polls are too long.': 'Ces sondages sont trop longs.',
  'There is no room for more in your calendar. Delete a meeting first.':
    'Il n’y a plus de place dans votre calendrier. Supprimez d’abord une réunion.',
  'There is room for {most} conversations.': 'Il y a de la place pour {most} conversations.',
  'There is room for {most} departments.': 'Il y a de la place pour {most} services.',
  'There is room for {most} addresses.': 'Il y a de la place pour {most} adresses.',
  'There is room for {most} contacts.': 'Il y a de la place pour {most} contacts.',
  'There is room for {most} groups.': 'Il y a de la place pour {most} groupes.',
  'There is room for {most} pieces of your own.': 'Il y a de la place pour {most} morceaux personnels.',
  'There is no such token.': "Ce jeton n'existe pas.",
  'Enter the stream key.': 'Veuillez saisir la clé de diffusion.',
  'Enter the address to stream to.': "Veuillez saisir l'adresse de diffusion.",
  'This is no push service.': "Ce n'est pas un service de notifications.",

  // Meetings
  'There is no meeting with this access code.': "Aucune réunion n'a ce code d'accès.",
  'There is no such meeting.': "Cette réunion n'existe pas.",
  'You have no such meeting.': "Cette réunion n'est pas l'une des vôtres.",
  'This meeting asks for a passcode.': 'Cette réunion demande un mot de passe.',
  'This passcode is not correct.': 'Le mot de passe de la réunion est incorrect.',
  'This meeting is over.': 'Cette réunion est terminée.',
  'This meeting is over or was cancelled, or you are not invited any more.':
    "Cette réunion est terminée ou annulée, ou vous n'y êtes plus invité.",
  'This meeting has begun.': 'Cette réunion a commencé.',
  'This time has passed.': 'Cette heure est passée.',
  'This series has no upcoming meetings.': "Cette série n'a plus de réunions à venir.",
  'A recurring meeting can’t become a single one.':
    'Une réunion périodique ne peut pas devenir une réunion unique.',
  'A meeting can’t have this duration.': 'Une réunion ne peut pas avoir cette durée.',
  'A webinar needs an access code of its own.': "Un webinaire doit avoir son propre code d'accès.",
  'One of these numbers can’t be used for meetings. Choose another one.':
    "L'un de ces numéros ne peut pas servir aux réunions. Veuillez en choisir un autre.",
  'Not everyone who has the old number could use this one. Choose another one.':
    'Ce numéro ne pourrait pas être utilisé par tous ceux qui ont l’ancien. Choisissez-en un autre.',
  'Someone else has this number. Choose another one.':
    'Une autre personne a déjà ce numéro. Choisissez-en un autre.',
  'This number can’t be used to call a person. Choose another one.':
    'Ce numéro ne permet pas de vous appeler. Veuillez en choisir un autre.',
  'Only the organizer of the meeting can do that.': "Seul l'organisateur de la réunion peut faire cela.",
  'Only a moderator can do that.': 'Seul un modérateur peut faire cela.',
  'The moderators decide that.': 'Ce sont les modérateurs qui en décident.',
  'You have not been admitted yet.': "Vous n'avez pas encore été admis.",
  'You were removed from this meeting.': 'Vous avez été retiré de cette réunion.',
  'You were not in this meeting.': "Vous n'avez pas participé à cette réunion.",
  'You are not in this meeting.': "Vous n'êtes pas dans cette réunion.",
  'This meeting is recorded already.': "Cette réunion est déjà en cours d'enregistrement.",
  'Private chat is not allowed here.': 'Les messages privés ne sont pas autorisés ici.',
  'You may not write there.': 'Vous ne pouvez pas écrire ici.',
  'You may not share files here.': 'Vous ne pouvez pas partager de fichiers ici.',
  'Guests have shared too many files in this meeting.':
    'Les invités ont partagé trop de fichiers dans cette réunion.',
  'The rooms are closing.': 'Les salles sont en cours de fermeture.',
  'Breakout rooms are open.': 'Des sous-groupes sont ouverts.',
  'A one-on-one meeting is open.': 'Un tête-à-tête est en cours.',
  'Please answer all questions.': 'Veuillez répondre à toutes les questions.',
  'Registration for this webinar has closed.': 'Les inscriptions à ce webinaire sont closes.',
  'You may not watch this stream.': 'Vous ne pouvez pas regarder cette diffusion.',
  'They have not been admitted to the meeting.': "Cette personne n'a pas encore été admise dans la réunion.",
  'They have not been admitted.': "Cette personne n'a pas encore été admise.",
  'They are not in the meeting.': "Cette personne n'est pas dans la réunion.",
  'They are not there.': "Cette personne n'est pas là.",
  'They are in another room.': 'Cette personne est dans une autre salle.',
  'That is not possible for this participant.': "Ce n'est pas possible pour ce participant.",
  'You are not in this room.': "Vous n'êtes pas dans cette salle.",
  'There is no such room.': "Cette salle n'existe pas.",
  'A room of this plan is closed.': 'Une des salles prévues est fermée.',
  'There can be {most} rooms at most.': 'Il peut y avoir {most} salles au maximum.',
  'This address has expired.': 'Cette adresse a expiré.',
  'This is not your meeting.': "Cette réunion n'est pas la vôtre.",
  'A meeting can’t be repeated like this.': 'Une réunion ne peut pas se répéter ainsi.',
  'There is no such poll to change.': 'Ce sondage ne peut pas être modifié.',
  'You have no such webinar.': "Ce webinaire n'est pas l'un des vôtres.",
  'There is no such webinar.': "Ce webinaire n'existe pas.",
  'There is no such stream.': "Cette diffusion n'existe pas.",
  'This part of the stream is over.': 'Cette partie de la diffusion est passée.',

  // Files and recordings
  'The file is empty.': 'Le fichier est vide.',
  'The file is too large.': 'Le fichier est trop volumineux.',
  'File is required.': 'Veuillez choisir un fichier.',
  'Choose the file again.': 'Veuillez choisir à nouveau le fichier.',
  'This upload has expired. Choose the file again.':
    "L'envoi a expiré. Veuillez choisir à nouveau le fichier.",
  'The file has not arrived.': "Le fichier n'est pas arrivé.",
  'This piece does not fit the file.': 'Cette partie ne correspond pas au fichier.',
  'The file has not arrived in full.': "Le fichier n'est pas arrivé en entier.",
  'This is not the file that was announced.': "Ce n'est pas le fichier annoncé.",
  'This type of file is not supported': "Ce type de fichier n'est pas pris en charge",
  'This file is not a picture.': "Ce fichier n'est pas une image.",
  'The picture has less than {shortest} pixels on a side.':
    "L'image a moins de {shortest} pixels sur un côté.",
  'Choose a PNG, JPEG or GIF picture.': 'Veuillez choisir une image PNG, JPEG ou GIF.',
  'The picture is larger than 10 MB.': "L'image dépasse 10 Mo.",
  'This file is not ready.': "Ce fichier n'est pas encore prêt.",
  'This file is no longer shared.': "Ce fichier n'est plus partagé.",
  'This file has been deleted in the meantime.': 'Ce fichier a été supprimé entre-temps.',
  'This document is gone.': "Ce document n'existe plus.",
  'Your drive has too little room for this. Permanently delete files to make room.':
    'Votre Drive n’a pas assez de place pour cela. Supprimez définitivement des fichiers pour faire de la place.',
  'You have no such recording.': "Cet enregistrement n'existe pas.",
  'This recording is still running.': "L'enregistrement est encore en cours.",
  'There is no transcript of this meeting.': "Cette réunion n'a pas de transcription.",
  'There is no such file.': "Ce fichier n'existe pas.",
  'You have no such file.': "Ce fichier n'est pas l'un des vôtres.",
  'There is no such page.': "Cette page n'existe pas.",
  'There is no such background.': "Cet arrière-plan n'existe pas.",
  'There is room for {most} backgrounds. Delete one first.':
    "Il y a de la place pour {most} arrière-plans. Veuillez d'abord en supprimer un.",
  'This file is not an MP3.': "Ce fichier n'est pas un MP3.",
  'The recording has not arrived.': "L'enregistrement n'est pas arrivé.",
  'This machine has no browser that could record.': "Ce serveur n'a pas de navigateur capable d'enregistrer.",
  'This is not part of the plan.': 'Cela ne fait pas partie de votre forfait.',
  'This address is for the recorder alone.': "Cette adresse est réservée à l'enregistrement.",

  // Contacts and chat
  'A contact with this email already exists.': 'Un contact avec cette adresse e-mail existe déjà.',
  'This contact does not exist.': "Ce contact n'existe pas.",
  'This contact is not in your address book.': "Ce contact n'est pas dans votre carnet d'adresses.",
  'Some of these contacts do not exist.': "Certains de ces contacts n'existent pas.",
  'There is a group with this name already.': 'Un groupe porte déjà ce nom.',
  'This group does not exist.': "Ce groupe n'existe pas.",
  'The name is too long.': 'Le nom est trop long.',
  'A name can’t contain "<" or ">".': 'Un nom ne peut contenir ni "<" ni ">".',
  'This is not a phone number.': "Ce n'est pas un numéro de téléphone.",
  'Someone else in this file has the same email address.':
    'Une autre personne de ce fichier a la même adresse e-mail.',
  'Enter an email address or a phone number.':
    'Veuillez saisir une adresse e-mail ou un numéro de téléphone.',
  'A file can have {most} people. Put the others into a second file.':
    'Un fichier peut contenir {most} personnes. Veuillez mettre les autres dans un second fichier.',
  'You may not read there.': 'Vous ne pouvez pas lire ici.',
  'You are in no such channel.': "Vous n'êtes pas dans ce canal.",
  'They can join no such channel.': 'Cette personne ne peut pas rejoindre ce canal.',

  // Podcasts
  'The show that you requested does not exist.': "L'émission que vous avez demandée n'existe pas.",
  'The episode does not exist.': "Cet épisode n'existe pas.",
  'This is not your show.': "Cette émission n'est pas la vôtre.",
  'You have already left a review for this show.': 'Vous avez déjà donné votre avis sur cette émission.',
  'A podcast needs a title.': 'Un podcast doit avoir un titre.',
  'Must enter a title': 'Veuillez saisir un titre',
  'The URL you entered is invalid.': "L'URL saisie n'est pas valide.",
  'One account can have {most} podcasts.': 'Un compte peut avoir {most} podcasts.',
  'Must select a date': 'Veuillez choisir une date',
  'There is no such category.': "Cette catégorie n'existe pas.",
  'You have no such review.': "Cet avis n'est pas le vôtre.",
  'There is nobody of this name.': 'Personne ne porte ce nom.',
  'Nothing was found at this address.': "Rien n'a été trouvé à cette adresse.",
  'What lies at this address is larger than {most} MB.': 'Le contenu de cette adresse dépasse {most} Mo.',
  'This is no web address. One begins with "https://" or "http://".':
    "Ce n'est pas une adresse web. Elle doit commencer par «\u00a0https://\u00a0» ou «\u00a0http://\u00a0».",
  'This address does not lead to the public internet.': "Cette adresse ne mène pas à l'Internet public.",
  'The server at this address refuses to answer ({status}).':
    'Le serveur à cette adresse refuse de répondre ({status}).',
  'The server at this address does not answer.': 'Le serveur à cette adresse ne répond pas.',
  'This address does not lead to the feed of a podcast.': "Cette adresse ne mène pas au flux d'un podcast.",
  'This feed has no episodes with sound.': "Ce flux n'a aucun épisode avec du son.",
  'This file is neither an MP3 nor an M4A.': "Ce fichier n'est ni un MP3 ni un M4A.",
  'Another podcast is being imported. Please wait until it is here.':
    "Un autre podcast est en cours d'importation. Veuillez attendre qu'il soit arrivé.",
  'The address may have small letters, digits and single hyphens.':
    "L'adresse peut contenir des minuscules, des chiffres et des tirets isolés.",
  'This address is taken.': 'Cette adresse est déjà prise.',
  'This show has been locked. Please contact customer service for more information.':
    'Cette émission est verrouillée. Veuillez contacter le service client pour en savoir plus.',

  // Administration
  'Name is required.': 'Le nom est obligatoire.',
  'Name can not be blank': 'Veuillez saisir un nom',
  'Code is required.': 'Le code est obligatoire.',
  'A phone number has between 4 and 14 digits.': 'Un numéro de téléphone comporte de 4 à 14 chiffres.',
  'A number has between 6 and 15 digits.': 'Un numéro comporte de 6 à 15 chiffres.',
  'There must be room for at least one host.': 'Il faut prévoir au moins un hôte.',
  'The address must begin with https://': "L'adresse doit commencer par https://",
  'Only an administrator of this company can do that.':
    'Seul un administrateur de cette entreprise peut faire cela.',
  'Only a reseller administrator can do that.': 'Seul un administrateur revendeur peut faire cela.',
  'A host with this email address already exists.': 'Un hôte avec cette adresse e-mail existe déjà.',
  'You cannot delete your own account here.': 'Vous ne pouvez pas supprimer votre propre compte ici.',
  'Another administrator has to change your own role.':
    'Votre propre rôle doit être modifié par un autre administrateur.',
  'Change your own email address in your settings.':
    'Modifiez votre propre adresse e-mail dans vos paramètres.',
  'There are no people in this file.': 'Ce fichier ne contient personne.',
  'There are no hosts in this file.': "Ce fichier ne contient pas d'hôtes.",
  'Another file is being processed. Wait until it is done.':
    'Un autre fichier est en cours de traitement. Veuillez patienter.',
  'Choose a country.': 'Veuillez choisir un pays.',
  'Choose a company.': 'Veuillez choisir une entreprise.',
  'Enter an amount.': 'Veuillez saisir un montant.',
  'Enter a number and its country.': 'Veuillez saisir un numéro et son pays.',
  'There is no such country. Its code has two letters, such as "GB".':
    "Ce pays n'existe pas. Son code a deux lettres, par exemple «\u00a0FR\u00a0».",
  'Enter the color like this: #3355aa.': 'Veuillez saisir la couleur sous cette forme\u00a0: #3355aa.',
  'This number is in the list already.': 'Ce numéro figure déjà dans la liste.',
  'This code exists already.': 'Ce code existe déjà.',
  'There is no such promo code.': "Ce code promo n'existe pas.",
  'A host can have one plan only.': "Un hôte ne peut avoir qu'un seul forfait.",
  'A plan can only become another plan.': 'Un forfait ne peut être remplacé que par un autre forfait.',
  'This is not a valid card number.': "Ce numéro de carte n'est pas valide.",
  'The card has expired, or the date is not valid.': "La carte a expiré, ou la date n'est pas valide.",
  'The security code has three or four digits.': 'Le code de sécurité comporte trois ou quatre chiffres.',
  'The card company doesn’t know this card. Enter it again.':
    "L'émetteur ne connaît pas cette carte. Veuillez la saisir à nouveau.",
  'The card on file has changed. Look at the new one, then confirm again.':
    'La carte enregistrée a changé. Vérifiez la nouvelle, puis confirmez à nouveau.',
  'There is no card on file.': "Aucune carte n'est enregistrée.",
  'Only the company itself can change its card.': "Seule l'entreprise elle-même peut changer sa carte.",
  'There is no such company.': "Cette entreprise n'existe pas.",
  'There is no such site.': "Ce site n'existe pas.",
  'There is no such domain.': 'Ce domaine n’existe pas.',
  'There is no such theme.': "Ce thème n'existe pas.",
  'There is no such address.': "Cette adresse n'existe pas.",
  'There is no such endpoint.': "Ce point de terminaison n'existe pas.",
  'The company name is empty, too long or contains special characters.':
    "Le nom de l'entreprise est vide, trop long ou contient des caractères spéciaux.",
  'Use 3 to 63 lowercase letters, digits and hyphens, with a letter or digit at both ends.':
    'Utilisez de 3 à 63 minuscules, chiffres et tirets, avec une lettre ou un chiffre au début et à la fin.',
  'Use at least one letter.': 'Utilisez au moins une lettre.',
  'This address is already in use.': 'Cette adresse est déjà utilisée.',
  'This is not a web address.': "Ce n'est pas une adresse web.",
  'Enter domains like this: https://www.example.com.':
    'Veuillez saisir les domaines sous cette forme\u00a0: https://www.example.com.',
  'There is a department with this name already.': 'Un département porte déjà ce nom.',
  'There is no such department.': "Ce département n'existe pas.",
  'There are still hosts in this department. Move them to another one first.':
    "Il y a encore des hôtes dans ce département. Veuillez d'abord les déplacer dans un autre.",
  'There is no such dial-in number.': "Ce numéro d'appel n'existe pas.",
  'There is no such phone number.': "Ce numéro de téléphone n'existe pas.",
  'The phone number is not valid.': "Le numéro de téléphone n'est pas valide.",
  'There is a greeting for {language} already. Delete it before you add another one.':
    "Il y a déjà un message d'accueil en {language}. Veuillez le supprimer avant d'en ajouter un autre.",
  'There is no such greeting.': "Ce message d'accueil n'existe pas.",

  // Hosts, and files with many of them
  'There is no such host.': "Cet hôte n'existe pas.",
  '{what} must have between 7 and 19 digits.': '{what} doit comporter de 7 à 19 chiffres.',
  'An access code': "Un code d'accès",
  'A moderator PIN': 'Un code PIN de modérateur',
  "You've met the maximum host limit": "Vous avez atteint le nombre maximal d'hôtes",
  'All {count} places of {product} are taken.': 'Les {count} places de {product} sont prises.',
  'The company does not have this subscription.': "L'entreprise n'a pas cet abonnement.",
  'A file can have {most} hosts. Put the others into a second file.':
    'Un fichier peut contenir {most} hôtes. Veuillez mettre les autres dans un second fichier.',
  'No one has been added yet.': "Personne n'a encore été ajouté.",
  'Line {number} ({name}): {fault}': 'Ligne {number} ({name})\u00a0: {fault}',
  'Line {number}: {fault}': 'Ligne {number}\u00a0: {fault}',
  'And {others} more.': 'Et {others} autres.',
  'The name is missing.': 'Le nom manque.',
  'The email address is missing.': "L'adresse e-mail manque.",
  'One of the dial-in numbers doesn’t belong to the company.':
    "L'un des numéros d'appel n'appartient pas à l'entreprise.",

  // Products and subscriptions
  'There is no such product.': "Ce produit n'existe pas.",
  'There is no such subscription.': "Cet abonnement n'existe pas.",
  'There is no such group.': "Ce groupe n'existe pas.",
  'The product has this group already.': 'Le produit a déjà ce groupe.',
  '{product} has no price in {currency} here. Choose another product.':
    "{product} n'a pas de prix en {currency} ici. Choisissez un autre produit.",
  'No product has a price in this currency.': "Aucun produit n'a de prix dans cette devise.",
  'Its subscriptions are priced in {currency}. End them first.':
    "Les abonnements ont des prix en {currency}. Mettez-y fin d'abord.",
  'The company has {product} already.': "L'entreprise a déjà {product}.",
  'More hosts than that have it.': "Davantage d'hôtes l'ont déjà.",
  'This is charged once. Create a transaction for it.':
    'Ce produit est facturé une seule fois. Veuillez créer une transaction.',
  "This is what the company's own numbers cost in a month. Change it there.":
    "C'est le prix mensuel des numéros propres à l'entreprise. Veuillez le modifier à cet endroit.",
  'This feature is not offered here.': "Cette fonctionnalité n'est pas proposée ici.",
  'Enter a whole number for "{feature}".': 'Veuillez saisir un nombre entier pour «\u00a0{feature}\u00a0».',
  'An amount can’t contain a part of a cent.': 'Un montant ne peut pas contenir de fraction de centime.',
  'Rate can not be negative': 'Le tarif ne peut pas être négatif',
  'Minutes must be a positive integer': 'Les minutes doivent être un nombre entier positif',
  'URL must start with https or /': "L'URL doit commencer par https ou /",
  'Code cannot be longer than 64 characters.': 'Le code ne peut pas dépasser 64 caractères.',
  'Percentage discount must be a whole number between 0 and 100, inclusive.':
    'La remise doit être un nombre entier de 0 à 100.',

  // Money
  'This company has {count} hosts.': 'Cette entreprise a {count} hôtes.',
  'Choose US or Canadian dollars.': 'Veuillez choisir le dollar américain ou canadien.',
  'This company is billed in {currency}.': 'Cette entreprise est facturée en {currency}.',
  'Enter the amount to pay.': 'Veuillez saisir le montant à payer.',
  'No more than {amount} is due.': 'Le montant dû ne dépasse pas {amount}.',
  'Up to {amount} of this payment can be refunded.': 'Ce paiement peut être remboursé à hauteur de {amount}.',
  'This payment has been refunded already.': 'Ce paiement a déjà été remboursé.',
  'This payment belongs to another company.': 'Ce paiement appartient à une autre entreprise.',
  'This belongs to another payment. Reload the page.':
    'Cela appartient à un autre paiement. Veuillez recharger la page.',
  "The bank hasn't answered yet. The payment appears in your transactions as soon as it does. It is made only once, even if you confirm it again.":
    "La banque n'a pas encore répondu. Le paiement apparaîtra dans vos transactions dès qu'elle l'aura fait. Il n'est effectué qu'une fois, même si vous le confirmez à nouveau.",
  'More is allocated to invoices than was paid.': 'Le montant affecté aux factures dépasse le paiement.',
  'More is allocated to invoice {number} than is open.':
    'Le montant affecté à la facture {number} dépasse ce qui reste dû.',
  'An invoice can only be named once.': "Une facture ne peut être indiquée qu'une seule fois.",
  'There is no such invoice.': "Cette facture n'existe pas.",
  'There is no such receipt.': "Ce reçu n'existe pas.",
  'There is no such payment.': "Ce paiement n'existe pas.",
  'There is no such transaction.': "Cette transaction n'existe pas.",

  // The service itself
  'Use up to {most} characters.': 'Utilisez {most} caractères au maximum.',
  'Enter {most} or less.': 'Saisissez {most} au maximum.',
  'Enter {least} or more.': 'Saisissez {least} au minimum.',
  'Please fill in this field.': 'Veuillez remplir ce champ.',
  'Something went wrong': "Une erreur s'est produite",
  'This page belongs to another site.': 'Cette page appartient à un autre site.',
  'This service does not know itself by this name. Set PUBLIC_URL to its address.':
    'Ce service ne se reconnaît pas sous ce nom. Indiquez son adresse dans PUBLIC_URL.',
  'The body is no JSON.': "Le contenu de la requête n'est pas du JSON.",
  'This mail is gone.': "Cet e-mail n'existe plus.",
  'That is more than a speed test sends.': "C'est plus qu'un test de connexion n'envoie.",

  // Pages outside the client
  "{product} can't be connected here": '{product} ne peut pas être connecté ici',
  'This service isn’t connected to {product} yet.': "Ce service n'est pas encore connecté à {product}.",
  'Back to the dashboard': 'Retour au tableau de bord',
  'This application is not known here': "Cette application n'est pas connue ici",
  'Nothing was shared with it.': "Rien n'a été partagé avec elle.",
  'Go to your meetings': 'Aller à vos réunions',
  'Sign in with your company': 'Se connecter avec votre entreprise',
  'Security code': 'Code de sécurité',
  Continue: 'Continuer',
  'We have sent a code to {email}.': 'Nous avons envoyé un code à {email}.',
  'Enter your password once. From then on, {provider} is enough.':
    'Saisissez votre mot de passe une fois. Ensuite, {provider} suffira.',
  'Too much time has passed. Please begin the sign-up again.':
    'Trop de temps s’est écoulé. Veuillez recommencer l’inscription.',
  'Sign in with {provider}': 'Se connecter avec {provider}',
  'Email address': 'Adresse e-mail',
  Password: 'Mot de passe',
  Cancel: 'Annuler',
  'My music': 'Ma musique',
};
